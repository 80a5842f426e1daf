import type {ReactElement} from 'react'
import {useSchoolChildren} from '#/people/useSchoolChildren'
import type {Help} from '#/ui/HelpButton'
import {CardPage} from './CardPage'
import type {Kind} from './kinds'
import {recordCard, type Sum} from './recordCard'
import {useRecords} from './useRecords'

type Props<Entry> = {
  title: string
  help: Help
  /** Stands above the list. */
  top?: ReactElement
  /** Of the card with the list, where it isn't the screen's. */
  cardTitle?: string
  kind: Kind<Entry>
  total?: Sum
  viewAllEvent: string
  /** Opens the page of a record, which tells when it has changed something. */
  onOpen: (entry: Entry, onChanged: () => void) => void
}

const pageSize = 10

/** All records of one kind, for whoever bills. */
export function RecordList<Entry extends {id: string}>({
  title,
  help,
  top,
  cardTitle = title,
  kind,
  total,
  viewAllEvent,
  onOpen,
}: Props<Entry>) {
  const records = useRecords(kind, pageSize)
  const childrenByID = useSchoolChildren()
  const {isWhole, load} = records

  const parts = recordCard({
    title: cardTitle,
    kind,
    records,
    childrenByID,
    total,
    viewAllEvent,
    onOpen: entry => onOpen(entry, () => load({isWhole})),
  })
  return <CardPage title={title} help={help} parts={parts} top={top} />
}
