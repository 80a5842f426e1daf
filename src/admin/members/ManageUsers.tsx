import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {isSchoolConnected} from '#/people/connectedSchool'
import {UserList} from '#/people/memberList/UserList'
import {Database} from '#/services/Database'
import {type AlertContent, useDialog} from '#/ui/AlertModal'
import {useRead} from '#/ui/reading'
import {save} from '#/ui/save'
import {useBusy} from '#/ui/useBusy'
import {useScreenView} from '#/ui/useScreenView'
import {useWhen} from '#/ui/useWhen'
import {LinkAccountsButton} from './LinkAccountsButton'
import {ShareBar} from './ShareBar'

/** All members and invitations, with shortcuts to invite more people. */
export function ManageUsers({navigation}: ScreenProps<'manageUsers'>) {
  const showDialog = useDialog()
  const {value: isConnected} = useRead(isSchoolConnected, [])
  /** Incremented to reload the list. */
  const [generation, setGeneration] = useState(0)
  const reloadList = () => setGeneration(previous => previous + 1)

  /**
   * Links members to their accounts at the connected school, and reports the result:
   * - after a tap on the button: always, also a failure, or that there was nothing to link
   * - when the screen opens: only if accounts were linked
   */
  const linking = useBusy(async (isManual: boolean) => {
    const request = Database.wfLinkUserAccounts()
    const reply = isManual
      ? await save(request, {errorMessage: "We couldn't link the accounts. Please try again."})
      : await request.catch(() => null)
    if (!reply) return
    const count = reply.data?.newlyLinkedWFUsers?.length ?? 0
    if (count > 0) reloadList()
    if (count > 0 || isManual) showDialog(linkReport(count))
  })

  useScreenView('manageUsers', {tutorialTask: 'viewAllMembers'})
  // People may have joined the app or the school since accounts were last linked.
  useWhen(isConnected, () => linking.run(false))

  const invite = () => {
    // Reloads the list when the admin comes back, to include the people who were just invited.
    const removeListener = navigation.addListener('focus', () => {
      removeListener()
      reloadList()
    })
    navigation.push('inviteUsers')
  }

  return (
    <View style={styles.screen}>
      <UserList
        generation={generation}
        navBarTitle="All Members"
        navBarRightButton={
          isConnected ? <LinkAccountsButton isLinking={linking.isBusy} onPress={() => linking.run(true)} /> : null
        }
        allowSorting
        showPaymentMethods
      />
      <ShareBar onShare={() => navigation.push('shareApp')} onInvite={invite} />
    </View>
  )
}

function linkReport(count: number): AlertContent {
  if (count === 0) {
    return {
      title: 'All Wrenfield user accounts are linked 👍',
      message: 'All relevant Wrenfield user accounts are linked with your Vantilo member accounts.',
    }
  }
  const linkedAccounts =
    count === 1
      ? '1 additional Wrenfield user account with an existing Vantilo member'
      : `${count} additional Wrenfield user accounts with your existing Vantilo members`
  return {title: 'Wrenfield user accounts linked 👍', message: `We just automatically linked ${linkedAccounts}.`}
}

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: 'white'}})
