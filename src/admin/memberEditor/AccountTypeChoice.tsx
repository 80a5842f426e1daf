import {View} from 'react-native'
import type {Member} from '#/core/records'
import type {AccountTypeWithKey} from '#/core/routes'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {useDialog} from '#/ui/AlertModal'
import {Dropdown} from '#/ui/Dropdown'
import {save} from '#/ui/save'
import type {Edit} from './useEditedMember'

/** Stands for a missing account type in an invitation. The invited person then chooses one. */
export const anyAccountType = 'ANY_ACCOUNT_TYPE'

type Props = {
  user: Member
  edit: Edit
  isEditable: boolean
  isInvitation: boolean
  isNewInvitation: boolean
  accountTypes: AccountTypeWithKey[]
}

export function AccountTypeChoice({user, edit, isEditable, isInvitation, isNewInvitation, accountTypes}: Props) {
  const showDialog = useDialog()
  const titleOf = (key: string) => accountTypes.find(type => type.key === key)?.title || key
  const items = accountTypes.map(({key}) => ({value: key, text: titleOf(key)}))

  const offerDefaultHome = (type: string) => {
    const overwriteHome = async () => {
      // The admin may switch to another app while the screens are loading.
      const appPath = Firebase.baseDbRoute()
      await Database.assignDefaultPortals(await Database.getDefaultPortalMetadata(type), user.uid, appPath)
    }
    // Records that the member has arranged the home screen. Otherwise, the defaults of the new account type would
    // replace it. Members who never opened the app have no home screen yet.
    const keepHome = () => void (user.portals?.length && save(Database.userCustomizedHomeScreen(user.uid)))
    showDialog({
      title: `Want to also reset their portal configuration to be the default ${titleOf(type).toLowerCase()} portal configuration?`,
      message:
        "This would overwrite the order of everything on this user's homescreen (and might be annoying if they aren't expecting it).",
      confirm: {text: '✋ Nope', onPress: keepHome},
      // `cancel` only means the left button.
      cancel: {text: '💥 Overwrite', onPress: () => void save(overwriteHome())},
      // Closing the dialog without an answer would replace the home screen, too.
      disableOutsideTouch: true,
    })
  }
  const selectType = (type: string) => {
    // `anyAccountType` is never stored: the field is missing in the record instead.
    const stored = type === anyAccountType ? null : type
    edit({
      fields: {type},
      store: (...member) => Database.setUserType(stored, ...member),
      event: 'touch_manageUser_switchAccountType',
      // Closes the question about the home screen, which is asked at the end of this function.
      onRefused: () => showDialog(null),
    })
    if (!isInvitation && !isNewInvitation) offerDefaultHome(type)
  }

  return (
    <View style={{marginTop: 20}}>
      <Dropdown
        header="Account Type"
        showAsOptional={isNewInvitation}
        flexibleWidth
        disabled={!isEditable}
        value={user.type ?? (isInvitation ? anyAccountType : undefined)}
        items={isInvitation ? [{value: anyAccountType, text: 'Any (let the user pick)'}, ...items] : items}
        onSelect={selectType}
      />
    </View>
  )
}
