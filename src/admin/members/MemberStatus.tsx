import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import type {ListedMember} from '#/core/records'
import {UserBadge} from '#/people/memberList/UserBadge'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {HelpText} from '#/ui/HelpText'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {useRead} from '#/ui/reading'
import {StatusMessage} from '#/ui/StatusMessage'
import {Text} from '#/ui/Text'
import {useFriendlyDate} from '#/ui/useToday'
import {WFLogoIcon} from '#/ui/WFLogoIcon'
import {useUnmailedAddress} from '../memberEditor/useUnmailedAddress'
import {pushNotificationState} from './pushNotificationState'

/** Returns a function that formats a stored date. Its result is undefined if there is no valid date. */
function useDayFormat() {
  const friendlyDate = useFriendlyDate()
  return (timestamp = '') => (Date.parse(timestamp) ? friendlyDate(timestamp, {includeYear: true}) : undefined)
}

/** Shows whether a member has joined, and whether they receive push notifications. */
export const MemberStatus = ({user}: {user: ListedMember}) =>
  user.isInvitation ? <InvitationStatus user={user} /> : <JoinedStatus user={user} />

function InvitationStatus({user}: {user: ListedMember}) {
  const day = useDayFormat()(user.invitedAtTimestamp)
  const unmailedAddress = useUnmailedAddress(user.uid)
  return (
    <View style={styles.invited}>
      <UserBadge text={day ? `Invited: ${day}` : 'Invited'} color={Glob.get('vantiloOrange')} />
      <HelpText
        text={`${unmailedAddress ? `Nothing has gone to ${unmailedAddress} yet: please send the invitation there.` : "This user received an invitation code via email, but they haven't yet activated their account."} Once they join, this account will become theirs. In the meantime, they'll still receive any relevant email notifications you send.`}
      />
    </View>
  )
}

function JoinedStatus({user}: {user: ListedMember}) {
  const name = user.firstName || 'User'
  const formatDay = useDayFormat()
  const joined = formatDay(user.createdAtTimestamp)
  const lastOpened = formatDay(user.lastViewedRootAtTimestamp)
  const messages = {
    registered: `${name} is registered for push notifications`,
    silenced: `${name} has silenced push notifications`,
    unregistered: `${name} has not registered for push notifications`,
  }
  // `user` comes from a member list, and these lists contain no notification preferences.
  const preferences = useRead(() => Database.fetchNotificationPreferences(user.uid), [user.uid])
  const push = pushNotificationState({...user, notifications: {preferences: preferences.value ?? undefined}})
  return (
    <View style={styles.lines}>
      <View style={styles.push}>
        {preferences.isLoading || preferences.failure ? null : (
          <StatusMessage type={push === 'registered' ? 'success' : 'warning'} message={messages[push]} />
        )}
      </View>
      <InfoRow
        icon={<Icon set="Feather" name="user-plus" size={18} color={palette.textSecondary} />}
        text={joined ? `Joined this app: ${joined}` : "Note: We don't have data on when this user joined the app."}
      />
      {lastOpened ? (
        <InfoRow
          icon={<Icon set="Feather" name="smartphone" size={18} color={palette.textSecondary} />}
          text={`Last opened: ${lastOpened}`}
        />
      ) : null}
      {user.wfIDs ? (
        <InfoRow
          icon={<WFLogoIcon size={18} />}
          text={user.wfIDs.signedInWithWF ? 'Signed in with Wrenfield' : 'Account linked with Wrenfield'}
        />
      ) : null}
      {user.uid === Glob.get('demoAccountUserID') ? (
        <HelpText
          noteStyle
          text="This is a demo account used for app store review purposes. You cannot edit or message this account."
        />
      ) : null}
    </View>
  )
}

const InfoRow = ({icon, text}: {icon: ReactNode; text: string}) => (
  <View style={styles.line}>
    <View style={styles.icon}>{icon}</View>
    <Text style={styles.text}>{text}</Text>
  </View>
)

const styles = StyleSheet.create({
  invited: {alignItems: 'flex-start', gap: 10},
  lines: {gap: 8},
  push: {minHeight: 44},
  line: {flexDirection: 'row', alignItems: 'center', gap: 10},
  icon: {width: 26, alignItems: 'center'},
  text: {flex: 1, fontSize: 16},
})
