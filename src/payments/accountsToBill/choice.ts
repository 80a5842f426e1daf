import type {ReactElement} from 'react'
import type {AccountToBill} from '#/core/billing'
import type {Wait} from '#/ui/reading'

/** Content of one tab, children or members, and the selected accounts. Searching and filtering don't deselect any. */
export type Choice = {
  /** Placeholder of the search field. */
  searchHint: string
  query: string
  onSearch: (query: string) => void
  filters?: ReactElement
  wait: Wait
  /** Shown while loading. */
  loading: ReactElement
  rows: {key: string; content: ReactElement}[]
  /** Text to show if there are no rows. */
  empty: string
  /** Name of one account, like "child account". */
  noun: string
  chosen: AccountToBill[]
  /** Deselects accounts that have been billed. */
  drop: (billed: AccountToBill[]) => void
}
