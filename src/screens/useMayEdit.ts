import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'

export const useMayEdit = (portalID: string) =>
  useRead(() => Database.mayEditPortal(portalID), [portalID]).value ?? false
