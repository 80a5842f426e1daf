import type {ComponentProps} from 'react'
import {useSchoolChildren} from '#/people/useSchoolChildren'
import {CardPage} from './CardPage'
import {type Card, recordCard} from './recordCard'
import {useRecords} from './useRecords'

type Props<Entry> = Pick<ComponentProps<typeof CardPage>, 'help' | 'top'> &
  Pick<Card<Entry>, 'title' | 'kind' | 'total' | 'viewAllEvent'> & {
    /** Of the card with the list, where it isn't the screen's. */
    cardTitle?: string
    /** Opens the page of a record, which tells when it has changed something. */
    onOpen: (entry: Entry, onChanged: () => void) => void
  }

const pageSize = 10

/** All records of one kind, for whoever bills. */
export function RecordList<Entry extends {id: string}>(props: Props<Entry>) {
  const {title, help, top, cardTitle = title, onOpen, ...card} = props
  const records = useRecords(card.kind, pageSize)
  const childrenByID = useSchoolChildren()
  const {isWhole, load} = records

  const parts = recordCard({
    ...card,
    title: cardTitle,
    records,
    childrenByID,
    onOpen: entry => onOpen(entry, () => load({isWhole})),
  })
  return <CardPage title={title} help={help} parts={parts} top={top} />
}
