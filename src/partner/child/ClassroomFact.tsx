import type {Classroom} from '#/core/partnerRecords'
import {Fact} from './Fact'

/** A classroom that a child belongs to. */
export const ClassroomFact = ({classroom: {name = '', level}}: {classroom: Classroom}) => (
  <Fact icon="01f1d136-1b73-4f8f-98d6-e6c65f8433e0" label={name} value={`Level: ${level || 'Not specified'}`} />
)
