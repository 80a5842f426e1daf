import type {Member} from '#/core/records'
import {alertIfRemoved} from '#/people/alertIfRemoved'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'
import {useDialog} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {save} from '#/ui/save'
import {alertIfJoined} from './alertIfJoined'
import {alertIfStillBilled} from './alertIfStillBilled'

type Props = {
  user: Member
  isInvitation: boolean
  lastAdminWarning?: string
  /** Called at once, so that lists can hide the member before the server has responded. */
  onUserDeleted: (uid: string, removal: Promise<unknown>) => void
  /** Called if the removal fails, so that lists can show the member again. */
  onRefused: () => void
  /** Closes the screen without asking about unsaved texts. */
  onLeave: () => void
}

const memberMessage =
  "This will permanently delete the member's account. Next time they open your app, they will be logged out. This is irreversable. Their account will no longer exist in the database."
const invitationMessage =
  "This will take away the member's invitation to join this app. Any invitation code they previously received by email will no longer work. This is irreversable, but you can always send them a new invitation."

/** Removes a member or revokes an invitation, after a confirmation. */
export function RemoveMember({user, isInvitation, lastAdminWarning, onUserDeleted, onRefused, onLeave}: Props) {
  const showDialog = useDialog()
  const {uid, firstName} = user

  const remove = () => {
    Analytics.logEvent('touch_manageUser_deletedUser', {user: uid})
    const removal = save(Database.deleteUser(uid, isInvitation), {undo: onRefused})
    if (uid) onUserDeleted(uid, removal)
    const alertConsequences = isInvitation ? alertIfJoined : alertIfStillBilled
    void removal.then(async isRemoved => {
      if (!isRemoved) return
      await alertConsequences(user)
      if (uid === Firebase.getUserID()) await alertIfRemoved()
    })
    onLeave()
  }
  const confirmRemoval = () =>
    showDialog({
      title: isInvitation ? `Revoke Invitation${firstName ? ` for ${firstName}` : ''}?` : `Delete ${firstName ?? ''}?`,
      message: isInvitation ? invitationMessage : [lastAdminWarning, memberMessage].filter(Boolean).join('\n\n'),
      cancel: {text: '✋ Cancel'},
      confirm: {text: isInvitation ? '💥 Revoke' : '💥 Delete', onPress: remove},
    })

  return (
    <Button
      text={isInvitation ? 'Revoke Invitation' : 'Delete Member'}
      outline
      small
      color={Glob.get('dangerRed')}
      style={{marginTop: 40}}
      onPress={confirmRemoval}
    />
  )
}
