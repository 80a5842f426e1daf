import {createContext, use} from 'react'
import type {SheetRow} from '#/core/googleSheets'
import type {Member} from '#/core/records'
import type {ReloadPortals} from '#/core/routes'
import {plainText, resolvePlaceholders} from '#/core/textParser'
import {useNavigation} from '#/ui/useNavigation'

/** What the blocks of a screen need to know about the screen and its reader. All fields are optional. */
export type BlockContextValue = {
  user?: Member | null
  /** Inside a data feed: the spreadsheet row for this copy of the block. */
  dataSourceRow?: SheetRow | null
  /** The background colour of the screen. White by default. */
  backgroundColor?: string
  /** Reloads the app's list of screens. Screens that are opened from here need it after they have changed the list. */
  onUpdatePortal?: ReloadPortals
}

export const BlockContext = createContext<BlockContextValue>({})

export function useBlockContext() {
  const context = use(BlockContext)
  const navigation = useNavigation()
  const {user, dataSourceRow} = context
  const navigateToLink = (title: string, url: string) => navigation.push('webNav', {title, url})
  return {
    ...context,
    navigation,
    /** Fills the placeholders of a displayed text. Its links can be tapped. */
    fillPlaceholdersAsPieces: (text?: string, bulletPoints?: boolean) =>
      resolvePlaceholders(text, {user, dataSourceRow, bulletPoints, navigateToLink}),
    /** Fills the placeholders of a URL, a number or a name, as plain text. */
    fillPlaceholders: (text?: string) => plainText(resolvePlaceholders(text, {user, dataSourceRow})),
  }
}
