import {childStatus} from '#/core/childStatus'
import type {Child} from '#/core/partnerRecords'

type Choice = {
  /** A classroom's id, or "all". */
  classroom: string
  status: 'current' | 'incoming' | 'left'
  query: string
}

/** The children that the filters leave, in the order in which they came. */
export function chooseChildren<Listed extends Child>(
  children: Listed[],
  {classroom, status, query}: Choice,
  now?: number,
) {
  const wanted = query.toLowerCase()
  return children.filter(
    child =>
      (classroom === 'all' || child.classroom_ids?.includes(Number(classroom))) &&
      childStatus(child, now) === status &&
      `${child.first_name ?? ''} ${child.last_name ?? ''}`.toLowerCase().includes(wanted),
  )
}
