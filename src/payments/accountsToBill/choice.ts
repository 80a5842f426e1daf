import type {ReactElement} from 'react'
import type {AccountToBill} from '#/core/billing'
import type {Wait} from '#/ui/reading'

/** One of the two kinds of account, with those that were chosen so far. Neither a search nor a filter forgets them. */
export type Choice = {
  /** In the empty search field. */
  searchHint: string
  query: string
  onSearch: (query: string) => void
  filters?: ReactElement
  wait: Wait
  /** What is seen until they are there. */
  loading: ReactElement
  rows: {key: string; content: ReactElement}[]
  /** When there are no rows. */
  empty: string
  /** What one of them is called. */
  noun: string
  chosen: AccountToBill[]
  /** Those that were billed meanwhile aren't chosen any more. */
  drop: (billed: AccountToBill[]) => void
}
