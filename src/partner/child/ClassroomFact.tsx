import {iconIDs} from '#/core/icons'
import type {Classroom} from '#/core/partnerRecords'
import {Fact} from './Fact'

/** A classroom that a child belongs to. */
export const ClassroomFact = ({classroom: {name = '', level}}: {classroom: Classroom}) => (
  <Fact icon={iconIDs['human-male-board']} label={name} value={`Level: ${level || 'Not specified'}`} />
)
