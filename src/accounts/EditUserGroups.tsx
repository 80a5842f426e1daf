import {useEffect} from 'react'
import {StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {listenToBackKey} from '#/device/backKey'
import {useBottomInset} from '#/device/insets'
import {namedGroups} from '#/people/namedGroups'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Button} from '#/ui/Button'
import {enterHome} from '#/ui/enterHome'
import {Multiselect} from '#/ui/Multiselect'
import {NavBar} from '#/ui/NavBar'
import {useLive, useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {SectionHeading} from '#/ui/SectionHeading'
import {Style} from '#/ui/Style'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {useWhen} from '#/ui/useWhen'

async function readGroups() {
  const [order, groups] = await Promise.all([Database.getAllUserGroupsDisplayOrder(), Database.getAllUserGroups()])
  return namedGroups(groups, order)
}

/** Lets members choose their groups. For new members, this is the last step of joining the app. */
export function EditUserGroups({navigation, route}: ScreenProps<'editUserGroups'>) {
  const isEntry = route?.params?.isEntryScreen === true
  const reading = useRead(readGroups, [])
  const own = useLive(show => Database.subscribeToUserGroups(Firebase.getUserID(), false, show), [])
  const groups = reading.value

  const begin = () => enterHome(navigation)
  const hasNothingToAsk = isEntry && groups?.length === 0
  const isAsking = !reading.isLoading && !hasNothingToAsk
  useWhen(hasNothingToAsk, begin)
  // This is the bottom screen, so a phone's back key would close the app in the middle of joining.
  useEffect(() => (isEntry ? listenToBackKey(() => navigation.isFocused()) : undefined), [isEntry, navigation])

  // If there are no groups to choose from, new members only pass through this screen. Then it has no bar.
  const bar = <NavBar text="Your Groups" cannotNavigateBack={isEntry} />
  return (
    <ScreenContainer
      navbar={isEntry && !isAsking ? <View /> : bar}
      wait={[reading, own]}
      footer={isEntry && isAsking ? <Begin onPress={begin} /> : null}
    >
      {hasNothingToAsk ? null : (
        <>
          <SectionHeading isFirst>Select which groups you're in{isEntry ? '!' : ''}</SectionHeading>
          <Text style={[Style.get('subheaderText'), styles.explanation]}>
            Select all groups you identify with. Among other things, this will affect which notifications you receive.
            {isEntry ? ' You can always change this later in Settings.' : ''}
          </Text>
          <Multiselect
            items={(groups ?? []).map(({key, name}) => ({key, value: Boolean(own.value?.[key]), text: name}))}
            onToggle={(id, isIn) => void save(Database.setUserGroup(id, isIn))}
          />
        </>
      )}
    </ScreenContainer>
  )
}

const Begin = ({onPress}: {onPress: () => void}) => (
  <View style={{paddingVertical: 10, marginBottom: useBottomInset()}}>
    <Button text="Begin!" onPress={onPress} />
  </View>
)

const styles = StyleSheet.create({explanation: {marginBottom: 15}})
