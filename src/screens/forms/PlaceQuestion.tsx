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

/** A dropdown with the choices that still have places left. */
export function PlaceQuestion({navName, places: {dbSource, previouslySelectedText}, ...asked}: Props) {
  const reading = useRead(
    async () => placesFor(Firebase.getUserID(), await Database.fetchPlaceChoices(navName, dbSource)),
    [navName, dbSource],
  )
  if (!reading.value) {
    return (
      <View style={styles.waiting}>
        <FieldHeading text={asked.header} />
        {reading.failure ? (
          <Button text="Try again" small outline align="left" noMargin onPress={reading.refetch} />
        ) : (
          <Text style={styles.gray}>Loading...</Text>
        )}
      </View>
    )
  }
  const {offered, held} = reading.value
  return (
    <View>
      <Dropdown {...asked} items={offered} />
      {held && previouslySelectedText ? <Text style={styles.gray}>{`${previouslySelectedText}: ${held}`}</Text> : null}
    </View>
  )
}

const styles = StyleSheet.create({waiting: {marginTop: 20}, gray: {marginTop: 8, color: Glob.get('gray')}})
