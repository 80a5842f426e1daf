import {childStatus} from '#/core/childStatus'
import type {Child, Classroom} from '#/core/partnerRecords'
import {normalizeForSearch} from '#/core/text'

/** Options for filtering children by status. */
export const childStatuses = [
  {key: 'current', text: 'Current Children'},
  {key: 'incoming', text: 'Incoming Children'},
  {key: 'left', text: 'Left School'},
] as const

/** Options for filtering children by classroom. */
export const classroomPills = (rooms: (Classroom | undefined)[]) => [
  {key: 'all', text: 'All Classrooms'},
  ...rooms.flatMap(room => (room ? {key: String(room.id), text: room.name ?? ''} : [])),
]

export type ChildFilters = {
  /** A classroom's id, or "all". */
  classroom: string
  status: (typeof childStatuses)[number]['key']
  query: string
}

/** Filters a list of children without changing its order. */
export function filterChildren<Listed extends Child>(
  children: Listed[],
  {classroom, status, query}: ChildFilters,
  now?: number,
) {
  const searchedName = normalizeForSearch(query)
  return children.filter(
    child =>
      (classroom === 'all' || child.classroom_ids?.includes(Number(classroom))) &&
      childStatus(child, now) === status &&
      normalizeForSearch(`${child.first_name ?? ''} ${child.last_name ?? ''}`).includes(searchedName),
  )
}
