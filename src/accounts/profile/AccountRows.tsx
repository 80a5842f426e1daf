import {useIsFocused} from '@react-navigation/native'
import {iconIDs} from '#/core/icons'
import {wfFullName} from '#/core/names'
import type {Member} from '#/core/records'
import {fetchOwnOrders} from '#/people/ownOrders'
import {ProfileRow} from '#/people/ProfileRow'
import {useOwnChildren} from '#/people/useOwnChildren'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {HelpText} from '#/ui/HelpText'
import {PersonAvatar} from '#/ui/PersonAvatar'
import {useRead} from '#/ui/reading'
import {SettingsItem} from '#/ui/SettingsItem'
import {useNavigation} from '#/ui/useNavigation'
import {EvaluationCardTop} from './EvaluationCardTop'
import {fetchEvaluationLink} from './evaluationLink'

type Props = {
  member?: Member | null
  /** Reloads the home screen. */
  checkRefresh?: () => void
  onSignOut: () => void
}

/** The member's own data and settings in this app. Some rows appear only after their data has loaded. */
export function AccountRows({member, checkRefresh, onSignOut}: Props) {
  const navigation = useNavigation()
  const {type, firstName, lastName} = member ?? {}
  const {wfChildren, wfChildrenLoading, wfRefusal} = useOwnChildren(member, useIsFocused())
  const profilePhoto = useRead(() => Database.wfFetchProfilePhoto(), []).value?.data
  const ownNames = {first_name: firstName, last_name: lastName}
  const groups = useRead(() => Database.getAllUserGroups(), [])
  const app = useRead(() => Database.fetchAppMetadata(), []).value
  const commerceOrders = useRead(fetchOwnOrders, []).value ?? []
  // Only one app has this card. Other people scan it to rate the member.
  const evaluationLink = useRead(
    () => fetchEvaluationLink({type, firstName, lastName}),
    [type, firstName, lastName],
  ).value

  // Members of a group get the row "My groups" before the groups have loaded. If it appeared later, the rows below it
  // would move while the member taps them.
  const hasGroups = groups.isLoading
    ? Object.keys(member?.groups ?? {}).length > 0
    : Object.values(groups.value ?? {}).some(({name}) => name)
  return (
    <>
      {member && evaluationLink ? (
        <ProfileRow
          text="My caddie evaluation card"
          icon={{set: 'MaterialCommunityIcons', name: 'qrcode-scan'}}
          event="touch_settings_displayQRCode"
          onPress={() =>
            navigation.push('displayQRCode', {
              title: 'Caddie Evaluation Card',
              qrCode: evaluationLink,
              TopContent: <EvaluationCardTop member={member} />,
            })
          }
        />
      ) : null}
      {wfChildrenLoading ? <SettingsItem isLoading /> : null}
      {wfRefusal ? <HelpText noteStyle text={wfRefusal} /> : null}
      {wfChildren.map(child => (
        <ProfileRow
          key={child.id}
          text={wfFullName(child)}
          picture={<PersonAvatar person={child} size={22} fontSize={10} />}
          event="touch_settings_viewChild"
          eventParams={{childID: child.id}}
          onPress={() => navigation.push('wfChildDashboard', {child})}
        />
      ))}
      <ProfileRow
        text="My profile"
        icon={{set: 'Ionicons', name: 'person-outline'}}
        picture={
          profilePhoto?.includes('http') ? (
            <PersonAvatar person={{...ownNames, profile_photo: profilePhoto}} size={22} fontSize={10} />
          ) : undefined
        }
        event="touch_settings_editProfile"
        onPress={() => navigation.push('editProfile', {checkRefresh})}
      />
      {hasGroups ? (
        <ProfileRow
          text="My groups"
          icon={{set: 'MaterialCommunityIcons', name: 'account-group-outline'}}
          event="touch_settings_groups"
          onPress={() => navigation.push('editUserGroups')}
        />
      ) : null}
      <ProfileRow
        text="My home screen"
        icon={{set: 'MaterialIcons', name: 'dashboard-customize'}}
        event="touch_settings_homeScreen"
        onPress={() => navigation.push('editUserHomeScreenSettings')}
      />
      <ProfileRow
        text="Notification preferences"
        icon={{set: 'Ionicons', name: 'notifications-outline'}}
        event="touch_settings_notificationPreferences"
        onPress={() => navigation.push('notificationPreferences')}
      />
      {commerceOrders.length > 0 ? (
        <ProfileRow
          text="Payments & order history"
          icon={{icon: iconIDs.receipt}}
          event="touch_settings_commerceOrderHistory"
          onPress={() => navigation.push('paymentsCustomerOrderHistory', {commerceOrders})}
        />
      ) : null}
      <ProfileRow
        text="Account settings"
        icon={{set: 'MaterialIcons', name: 'lock-outline'}}
        event="touch_settings_changePassword"
        onPress={() => navigation.push('changePassword', {userIsCreator: app?.creator === Firebase.getUserID()})}
      />
      <ProfileRow
        text="Sign out"
        icon={{set: 'MaterialIcons', name: 'logout'}}
        isRed
        event="touch_settings_signOut"
        onPress={onSignOut}
      />
    </>
  )
}
