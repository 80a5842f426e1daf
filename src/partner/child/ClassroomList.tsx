import type {Classroom} from '#/core/partnerRecords'
import {palette} from '#/ui/palette'
import type {Reading} from '#/ui/reading'
import {Text} from '#/ui/Text'
import {TitledCard} from '#/ui/TitledCard'
import {ClassroomFact} from './ClassroomFact'

type Props = {ids?: number[]; classrooms: Reading<Record<string, Classroom | undefined>>}

export const ClassroomList = ({ids = [], classrooms}: Props) => (
  <TitledCard title="Classrooms" wait={classrooms}>
    {ids.length === 0 ? <Text style={{fontSize: 14, color: palette.cardTextMuted}}>No classrooms assigned</Text> : null}
    {ids.map(id => {
      const room = classrooms.value?.[id]
      return room ? <ClassroomFact key={id} classroom={room} /> : null
    })}
  </TitledCard>
)
