import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Rex} from '#/services/Rex'
import {useRead} from '#/ui/reading'

async function mayEdit(navName: string) {
  if (Rex.getSessionMemory('adminPrivileges')?.includes('EditAllPortals')) return true
  const uid = Firebase.getUserID()
  if (!uid) return false
  return (await Database.fetchPortalEditors(navName))?.[uid] === true
}

/** Whether the viewer may change this screen: one of those who may edit all, or of those chosen for this one. */
export const useMayEdit = (navName: string) => useRead(() => mayEdit(navName), [navName]).value ?? false
