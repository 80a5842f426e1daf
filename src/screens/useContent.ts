import {useState} from 'react'
import {type Feeds, readSheets} from '#/blocks/feed/feeds'
import type {StoredBlock} from '#/core/blocks'
import {withOwnIDs} from '#/core/formAnswers'
import type {Routes} from '#/core/routes'
import {sleep} from '#/core/sleep'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {useStableCallback} from '#/ui/useStableCallback'
import {ContentEditor} from './ContentEditor'
import {readScreen} from './readScreen'

type Stored = {
  title?: string
  backgroundColor?: string
  content?: StoredBlock[]
  // Only for forms.
  confirmationMessage?: string
  googleFormID?: string
  promptToSubmitAnotherResponse?: boolean
}

type Shown = {blocks: StoredBlock[]; sheets: Feeds['rows']}

/** The blocks of a stored screen or a draft, with all data that they need. */
export function useContent(navName = '', override?: Routes['dynamic']['portalOverride']) {
  const reading = useRead(async () => {
    const [member, screen] = await Promise.all([
      Database.fetchAllUserData(true),
      (async () => {
        const stored: Stored | null = override ?? (await readScreen<Stored>(navName))
        const blocks = withOwnIDs(Object.values(stored?.content ?? []))
        return {stored, blocks, sheets: await readSheets(blocks)}
      })(),
      override?.updateContent && ContentEditor.fetch(),
    ])
    const {title, backgroundColor} = screen.stored ?? {}
    if (override ? override.content : screen.stored) {
      const {isFromMiniScreen} = override ?? {}
      Analytics.logEvent('view_dynamic', {key: navName, title, ...(override && {isFromMiniScreen})})
    }
    return {...screen, title, backgroundColor: backgroundColor || 'white', member}
  }, [navName, override])

  /** Once opened, the editor stays mounted even while it is closed, to keep unsaved changes. */
  const [editor, setEditor] = useState<'open' | 'closed' | null>(override?.updateContent ? 'open' : null)
  /** Updates the screen with changes from the editor. */
  const show = useStableCallback((news: Partial<Shown>) => {
    if (reading.value) reading.setValue({...reading.value, ...news})
  })
  /**
   * Refetches the screen, to include other users' changes. Waits at most three seconds; without a connection, the old
   * content stays.
   */
  const renew = () => Promise.race([reading.refetchSilently(), sleep(3000)])
  return {
    ...reading,
    /** Reloads only this content, whereas `refetch` may also stand for other data that the screen waits for. */
    readAgain: reading.refetch,
    show,
    renew,
    editor,
    setEditor,
  }
}

export type Content = ReturnType<typeof useContent>
