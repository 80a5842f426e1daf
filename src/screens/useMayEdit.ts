import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'

/** Whether the viewer may change this screen. */
export const useMayEdit = (navName: string) => useRead(() => Database.mayEditPortal(navName), [navName]).value ?? false
