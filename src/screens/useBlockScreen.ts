import {useState} from 'react'
import {type DataFeeds, readSheets} from '#/blocks/dataFeed/dataFeeds'
import type {StoredBlock} from '#/core/blocks'
import {withUniqueQuestionIDs} from '#/core/formAnswers'
import type {Routes} from '#/core/routes'
import {sleep} from '#/core/sleep'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {useStableCallback} from '#/ui/useStableCallback'
import {ContentEditor} from './ContentEditor'
import {readScreen} from './readScreen'

type StoredScreen = {
  title?: string
  backgroundColor?: string
  content?: StoredBlock[]
  // Only for forms.
  confirmationMessage?: string
  googleFormID?: string
  promptToSubmitAnotherResponse?: boolean
}

type ScreenContent = {blocks: StoredBlock[]; sheets: DataFeeds['rows']}

/**
 * Loads a screen that is made of blocks, with the member and the spreadsheet rows that the blocks need. Also holds the
 * state of its editor. `override` is an unsaved draft, which is shown instead of the stored screen. If it has the
 * callback `updateContent`, the editor is open from the start, and passes the changed draft to the callback on closing.
 */
export function useBlockScreen(navName = '', override?: Routes['dynamic']['portalOverride']) {
  const screenRead = useRead(async () => {
    const [member, screen] = await Promise.all([
      Database.fetchAllUserData(true),
      (async () => {
        const stored: StoredScreen | null = override ?? (await readScreen<StoredScreen>(navName))
        const blocks = withUniqueQuestionIDs(Object.values(stored?.content ?? []))
        return {stored, blocks, sheets: await readSheets(blocks)}
      })(),
      // Loads the code of the editor.
      override?.updateContent && ContentEditor.fetch(),
    ])
    const {title, backgroundColor} = screen.stored ?? {}
    if (override ? override.content : screen.stored) {
      // True in the small live preview of a screen.
      const {isFromMiniScreen} = override ?? {}
      Analytics.logEvent('view_dynamic', {key: navName, title, ...(override && {isFromMiniScreen})})
    }
    return {...screen, title, backgroundColor: backgroundColor || 'white', member}
  }, [navName, override])

  /**
   * Null until the editor is opened for the first time. After that it stays mounted while it is closed: it may still be
   * saving, and keeps the conversation with the AI.
   */
  const [editorState, setEditorState] = useState<'open' | 'closed' | null>(override?.updateContent ? 'open' : null)
  /** Updates the screen with changes from the editor. */
  const updateScreen = useStableCallback((changes: Partial<ScreenContent>) => {
    if (screenRead.value) screenRead.setValue({...screenRead.value, ...changes})
  })
  /**
   * Refetches the screen, to include other users' changes. Waits at most three seconds; without a connection, the old
   * content stays.
   */
  const refresh = () => Promise.race([screenRead.refetchSilently(), sleep(3000)])
  return {
    ...screenRead,
    /** Reloads only this content. A form replaces `refetch` by a function that also loads the code for questions. */
    reloadContent: screenRead.refetch,
    updateScreen,
    refresh,
    editorState,
    setEditorState,
  }
}

export type BlockScreen = ReturnType<typeof useBlockScreen>
