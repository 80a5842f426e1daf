import type {PrivilegeKey} from '#/core/adminPrivileges'
import {iconIDs} from '#/core/icons'
import {Analytics} from '#/services/Analytics'
import {Util} from '#/services/Util'
import {useNavigation} from '#/ui/useNavigation'
import {FloatingMenu} from './FloatingMenu'
import type {useChatPermission} from './useChatPermission'

type Props = {privileges: PrivilegeKey[]; chatPermission: ReturnType<typeof useChatPermission>}

/** Menu for writing to others. Everybody can contact the developers. */
export function WriteMenu({privileges, chatPermission}: Props) {
  const navigation = useNavigation()
  const canManageUsers = privileges.includes('ManageUsers')
  const maySend = privileges.includes('PushNotifications')
  const mayChat = canManageUsers || chatPermission !== undefined

  const choices = [
    {
      isOffered: maySend,
      text: 'New Notification',
      icon: 'send',
      event: 'touch_notifications_createNewPushNotification',
      onPress: () => navigation.push('sendPushNotification'),
    },
    {
      isOffered: mayChat,
      text: 'New Chat',
      icon: 'edit',
      event: 'touch_notifications_createNewChat',
      // With null, all members can be chosen.
      onPress: () => navigation.push('selectUsersForChat', {chatPermissions: canManageUsers ? null : chatPermission}),
    },
    {
      isOffered: true,
      text: 'Contact App Developers',
      icon: iconIDs.lifebuoy,
      event: 'touch_notifications_askForHelp',
      // Only admins see the contact's name.
      onPress: () => Util.startChatWithSuperAdmin(navigation, privileges.length > 0),
    },
  ]
  return (
    <FloatingMenu
      label={maySend || mayChat ? 'Write' : 'Help'}
      icon={
        maySend || mayChat
          ? {set: 'Feather', name: 'edit'}
          : {set: 'MaterialCommunityIcons', name: 'help-circle-outline'}
      }
      onToggle={() => Analytics.logEvent('touch_notifications_pressNewChatButton')}
      choices={choices.filter(({isOffered}) => isOffered)}
    />
  )
}
