import {useState} from 'react'
import {type Feeds, readSheets} from '#/blocks/feed/feeds'
import type {StoredBlock} from '#/core/blocks'
import {withOwnIDs} from '#/core/formAnswers'
import type {Routes} from '#/core/routes'
import {sleep} from '#/core/sleep'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {useSteady} from '#/ui/useSteady'
import {ContentEditor} from './ContentEditor'
import {readScreen} from './readScreen'

type Stored = {
  title?: string
  backgroundColor?: string
  content?: StoredBlock[]
  // Only forms have these.
  confirmationMessage?: string
  googleFormID?: string
  promptToSubmitAnotherResponse?: boolean
}

type Shown = {blocks: StoredBlock[]; sheets: Feeds['rows']}

/** The blocks of a stored screen, or of one that is still being made, and all that they need to be drawn. */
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

  /** Once opened, the editor stays, closed or not, and keeps what was written. */
  const [editor, setEditor] = useState<'open' | 'closed' | null>(override?.updateContent ? 'open' : null)
  /** Shows what the editor has changed. */
  const show = useSteady((news: Partial<Shown>) => {
    if (reading.value) reading.show({...reading.value, ...news})
  })
  /** Reads what others have changed meanwhile, for three seconds at most. Without a connection, what is shown stays. */
  const renew = () => Promise.race([reading.refresh(), sleep(3000)])
  return {
    ...reading,
    /** Only this, where `again` also stands for what else the screen waits for. */
    readAgain: reading.again,
    show,
    renew,
    editor,
    setEditor,
  }
}

export type Content = ReturnType<typeof useContent>
