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

/**
 * Lets members choose their groups. With `isEntryScreen`, the home screen opens next. This is so at the end of joining
 * the app, and after an admin has asked all members to choose their groups again.
 */
export function EditUserGroups({navigation, route}: ScreenProps<'editUserGroups'>) {
  const isEntry = route?.params?.isEntryScreen === true
  const reading = useRead(readGroups, [])
  const ownGroups = useLive(show => Database.subscribeToUserGroups(Firebase.getUserID(), false, show), [])
  const groups = reading.value

  const openHome = () => enterHome(navigation)
  const isSkipped = isEntry && groups?.length === 0
  const showsGroups = !reading.isLoading && !isSkipped
  useWhen(isSkipped, openHome)
  // Blocks Android's back key on the entry screen. There is no screen to go back to, so the key would close the app.
  useEffect(() => (isEntry ? listenToBackKey(() => navigation.isFocused()) : undefined), [isEntry, navigation])

  // The entry screen is skipped if the app has no groups. It shows no bar until that is known.
  const bar = <NavBar text="Your Groups" cannotNavigateBack={isEntry} />
  return (
    <ScreenContainer
      navbar={isEntry && !showsGroups ? <View /> : bar}
      wait={[reading, ownGroups]}
      footer={isEntry && showsGroups ? <BeginButton onPress={openHome} /> : null}
    >
      {isSkipped ? null : (
        <>
          <SectionHeading isFirst>Select which groups you're in{isEntry ? '!' : ''}</SectionHeading>
          <Text style={[Style.get('subheaderText'), styles.explanation]}>
            Select all groups you identify with. Among other things, this will affect which notifications you receive.
            {isEntry ? ' You can always change this later in Settings.' : ''}
          </Text>
          <Multiselect
            items={(groups ?? []).map(({key, name}) => ({key, value: Boolean(ownGroups.value?.[key]), text: name}))}
            onToggle={(id, isIn) => void save(Database.setUserGroup(id, isIn))}
          />
        </>
      )}
    </ScreenContainer>
  )
}

const BeginButton = ({onPress}: {onPress: () => void}) => (
  <View style={{paddingVertical: 10, marginBottom: useBottomInset()}}>
    <Button text="Begin!" onPress={onPress} />
  </View>
)

const styles = StyleSheet.create({explanation: {marginBottom: 15}})
