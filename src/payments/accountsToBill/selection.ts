import type {ReactElement} from 'react'
import type {AccountToBill} from '#/core/billing'
import type {Wait} from '#/ui/reading'

/**
 * Content of a tab on the screen "Bill Someone", and the accounts that are selected there. One tab lists children, the
 * other lists members. Accounts stay selected while a search or filter hides them.
 */
export type Selection = {
  /** Placeholder of the search field. */
  searchPlaceholder: string
  query: string
  onSearch: (query: string) => void
  filters?: ReactElement
  /** The loading state of the rows. */
  wait: Wait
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
