import {StyleSheet, View} from 'react-native'
import {Database} from '#/services/Database'
import {useSharedTexts} from '#/ui/useSharedTexts'
import {SavedField} from './SavedField'
import type {Edit} from './useEditedMember'
import type {useEditedTexts} from './useEditedTexts'

type Props = {
  edit: Edit
  field: ReturnType<ReturnType<typeof useEditedTexts>['field']>
  isEditable: boolean
  isNewInvitation: boolean
}

/**
 * Notes about a member that only admins can see. If another admin has changed the notes meanwhile, `store` rejects, and
 * the field also shows the other admin's notes (`newer`).
 */
export function InternalNotes({edit, field, isEditable, isNewInvitation}: Props) {
  const {newer, store} = useSharedTexts({internalAdminNote: 'Internal Notes'})
  const saveNote = (internalAdminNote: string) =>
    edit({
      fields: {internalAdminNote},
      store: (...member) => {
        // The admin may switch to another app while the stored note is being read.
        const path = Database.internalAdminNotePath(...member)
        return store({
          entered: {internalAdminNote},
          previous: {internalAdminNote: field.savedText},
          read: async () => ({internalAdminNote: await Database.fetchUserInternalAdminNote(...member)}),
          write: stored =>
            Database.setUserInternalAdminNote(internalAdminNote, ...member, stored.internalAdminNote, path),
        })
      },
      event: 'touch_manageUser_saveInternalAdminNote',
    })
  const changeNote = (text: string) => {
    field.onChangeText(text)
    // New invitations have no save button, so the invitation form gets each change at once.
    if (isNewInvitation) saveNote(text)
  }
  return (
    <View style={styles.panel}>
      <SavedField
        {...field}
        onChangeText={changeNote}
        newer={newer.internalAdminNote}
        header="Internal Notes"
        showAsOptional={isNewInvitation}
        description="These member-specific notes are only visible to you and other app managers."
        multiline
        minHeight={80}
        editable={isEditable}
        saveText="Save note"
        onSave={() => saveNote(field.value)}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  panel: {marginTop: 40, padding: 16, paddingTop: 0, borderRadius: 12, backgroundColor: '#f4f4f4'},
})
