import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'

export const useMayEdit = (navName: string) => useRead(() => Database.mayEditPortal(navName), [navName]).value ?? false
