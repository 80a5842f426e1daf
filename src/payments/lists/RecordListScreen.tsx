import type {ComponentProps} from 'react'
import {useSchoolChildren} from '#/people/useSchoolChildren'
import {CardPage} from './CardPage'
import {type Card, recordCard} from './recordCard'
import {useRecords} from './useRecords'

type Props<Entry> = Pick<ComponentProps<typeof CardPage>, 'help' | 'top'> &
  Pick<Card<Entry>, 'title' | 'kind' | 'total' | 'viewAllEvent'> & {
    /** Title of the card with the list, if it differs from the screen's title. */
    cardTitle?: string
    /** Opens the screen of a record. That screen calls `onChanged` after each change. */
    onOpen: (entry: Entry, onChanged: () => void) => void
  }

const pageSize = 10

/** A screen with all records of one kind, for payments admins. */
export function RecordListScreen<Entry extends {id: string}>(props: Props<Entry>) {
  const {title, help, top, cardTitle = title, onOpen, ...card} = props
  const records = useRecords(card.kind, pageSize)
  const childrenByID = useSchoolChildren()
  const {isComplete, load} = records

  const parts = recordCard({
    ...card,
    title: cardTitle,
    records,
    childrenByID,
    // After a change, the same part of the list is loaded again: the first page or all records.
    onOpen: entry => onOpen(entry, () => load({isComplete})),
  })
  return <CardPage title={title} help={help} parts={parts} top={top} />
}
