import type {ReactElement} from 'react'
import type {AccountToBill} from '#/core/billing'
import type {Wait} from '#/ui/reading'

/** Content of one tab, children or members, and the selected accounts. Searching and filtering don't deselect any. */
export type Selection = {
  /** Placeholder of the search field. */
  searchPlaceholder: string
  query: string
  onSearch: (query: string) => void
  filters?: ReactElement
  wait: Wait
  /** Shown while loading. */
  loadingView: ReactElement
  rows: {key: string; content: ReactElement}[]
  /** Text to show if there are no rows. */
  emptyText: string
  /** Name of one account, like "child account". */
  noun: string
  selectedAccounts: AccountToBill[]
  /** Deselects accounts that have been billed. */
  deselect: (billed: AccountToBill[]) => void
}
