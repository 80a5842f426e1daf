import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Rex} from '#/services/Rex'
import {useRead} from '#/ui/reading'

const mayEditAll = () => Rex.getSessionMemory('adminPrivileges')?.includes('EditAllPortals') ?? false

async function mayEdit(navName: string) {
  if (mayEditAll()) return true
  const uid = Firebase.getUserID()
  if (!uid) return false
  const editors = await Database.fetchPortalEditors(navName)
  // Whoever taps fast is here before the home screen knows their rights.
  return editors?.[uid] === true || mayEditAll()
}

/** Whether the viewer may change this screen: one of those who may edit all, or of those chosen for this one. */
export const useMayEdit = (navName: string) => useRead(() => mayEdit(navName), [navName]).value ?? false
