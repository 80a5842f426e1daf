import {createContext, use} from 'react'
import type {SheetRow} from '#/core/googleSheets'
import type {Member} from '#/core/records'
import type {OnUpdatePortal} from '#/core/routes'
import {plainText, textParser} from '#/core/textParser'
import {useNavigation} from '#/ui/useNavigation'

/** What a block may know of its surroundings and its reader. Any of it may be missing. */
export type Surroundings = {
  user?: Member | null
  /** The row that this copy of the block shows, inside a data feed. */
  dataSourceRow?: SheetRow | null
  /** The colour behind the block, unless white. */
  backgroundColor?: string
  /** Goes on to the screens that are opened from here. */
  onUpdatePortal?: OnUpdatePortal
}

export const SurroundingsContext = createContext<Surroundings>({})

export function useSurroundings() {
  const surroundings = use(SurroundingsContext)
  const navigation = useNavigation()
  const {user, dataSourceRow} = surroundings
  const navigateToLink = (title: string, url: string) => navigation.push('webNav', {title, url})
  return {
    ...surroundings,
    navigation,
    /** Fills the placeholders of a text that is shown, links included. */
    parse: (text?: string, bulletPoints?: boolean) =>
      textParser(text, {user, dataSourceRow, bulletPoints, navigateToLink}),
    /** Fills the placeholders of an address, a number or a name. */
    fill: (text?: string) => plainText(textParser(text, {user, dataSourceRow})),
  }
}
