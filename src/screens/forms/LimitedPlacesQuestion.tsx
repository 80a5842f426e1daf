import type {ComponentProps} from 'react'
import {StyleSheet, View} from 'react-native'
import type {PlaceList} from '#/core/dynamicForms'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {Dropdown} from '#/ui/Dropdown'
import {FieldHeading} from '#/ui/FieldHeading'
import {useRead} from '#/ui/reading'
import {Text} from '#/ui/Text'
import {placesFor} from './dynamicAnswers'

type Props = Omit<ComponentProps<typeof Dropdown<string>>, 'items'> & {navName: string; places: PlaceList}

/** A dropdown question whose choices have a limited number of places. It offers those that have places left. */
export function LimitedPlacesQuestion({navName, places: {dbSource, previouslySelectedText}, ...dropdownProps}: Props) {
  const choices = useRead(
    async () => placesFor(Firebase.getUserID(), await Database.fetchPlaceChoices(navName, dbSource)),
    [navName, dbSource],
  )
  if (!choices.value) {
    return (
      <View style={styles.waiting}>
        <FieldHeading text={dropdownProps.header} />
        {choices.failure ? (
          <Button text="Try again" small outline align="left" noMargin onPress={choices.refetch} />
        ) : (
          <Text style={styles.gray}>Loading...</Text>
        )}
      </View>
    )
  }
  const {available, current} = choices.value
  return (
    <View>
      <Dropdown {...dropdownProps} items={available} />
      {current && previouslySelectedText ? (
        <Text style={styles.gray}>{`${previouslySelectedText}: ${current}`}</Text>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({waiting: {marginTop: 20}, gray: {marginTop: 8, color: Glob.get('gray')}})
