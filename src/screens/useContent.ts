import {readSheets} from '#/blocks/feed/feeds'
import type {StoredBlock} from '#/core/blocks'
import type {Routes} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'

type Stored = {
  title?: string
  backgroundColor?: string
  content?: StoredBlock[]
  // Only forms have these.
  confirmationMessage?: string
  googleFormID?: string
  promptToSubmitAnotherResponse?: boolean
}

/** The blocks of a stored screen, or of one that is still being made, and all that they need to be drawn. */
export function useContent(navName = '', override?: Routes['dynamic']['portalOverride']) {
  return useRead(async () => {
    const [member, screen] = await Promise.all([
      Database.fetchAllUserData(true),
      (async () => {
        const stored: Stored | null = override ?? (await Database.getPortalContentNew<Stored>(navName))
        const blocks = Object.values(stored?.content ?? [])
        return {stored, blocks, sheets: await readSheets(blocks)}
      })(),
    ])
    const {title, backgroundColor} = screen.stored ?? {}
    if (override ? override.content : screen.stored) {
      const {isFromMiniScreen} = override ?? {}
      Analytics.logEvent('view_dynamic', {key: navName, title, ...(override && {isFromMiniScreen})})
    }
    return {...screen, title, backgroundColor: backgroundColor || 'white', member}
  }, [navName, override])
}

export type Content = ReturnType<typeof useContent>
