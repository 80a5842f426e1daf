import {UserList} from '#/people/memberList/UserList'
import {Glob} from '#/services/Glob'
import {BottomSheetModal} from '#/ui/BottomSheetModal'
import {HelpText} from '#/ui/HelpText'
import type {Draft} from '../draft'
import {nounOf} from '../settingsProps'
import type {Editors} from './useEditors'

type Props = {draft: Draft; editors: Editors}

/** The name of the privilege to edit all screens, in quotes. Texts for users call a privilege a "superpower". */
export const editAllPrivilege = `"${Glob.get('allAdminPrivileges').EditAllPortals.name}"`

/** Selects the members who may edit the screen. */
export function EditorsSheet({draft, editors}: Props) {
  const {title} = draft.content
  const noun = nounOf(draft)
  return (
    <BottomSheetModal
      fullStyle
      backgroundColor="white"
      onClose={() => editors.setIsOpen(false)}
      content={
        <>
          <HelpText
            style={{marginHorizontal: 16}}
            text={`Selected members are allowed to edit this ${title ? `"${title}" ` : ''}${noun}. Note that admins with the ${editAllPrivilege} superpower can always edit this ${noun}.`}
          />
          <UserList
            hideInvitations
            hideTopSummary
            disableUserEditing
            showCheckboxes
            userIDsChecked={editors.selected}
            onPress={({user}) => user.uid && void editors.toggle(user.uid)}
          />
        </>
      }
    />
  )
}
