import {genderOf, longDate} from '#/core/childTexts'
import {iconIDs} from '#/core/icons'
import type {Child, Classroom} from '#/core/partnerRecords'
import type {Reading} from '#/ui/reading'
import {ClassroomFact} from '../child/ClassroomFact'
import {Fact} from '../child/Fact'
import {EmptyText, InfoCard} from './InfoCard'

export const ClassroomInformation = ({classrooms}: {classrooms: Reading<Classroom[]>}) => (
  <InfoCard title="Classroom Information" wait={classrooms}>
    {classrooms.value?.length ? (
      classrooms.value.map(classroom => <ClassroomFact key={classroom.id} classroom={classroom} />)
    ) : (
      <EmptyText text="No classroom information available" />
    )}
  </InfoCard>
)

export const BasicInformation = ({child: {birth_date, gender, program, grade, hours_string}}: {child: Child}) => (
  <InfoCard title="Basic Information">
    <Fact icon={iconIDs['cake-variant-outline']} label="Birth Date" value={longDate(birth_date)} />
    <Fact icon={genderOf(gender).icon} label="Gender" value={genderOf(gender).text} />
    <Fact icon={iconIDs['cake-variant-outline']} label="Program" value={program} />
    <Fact icon={iconIDs['cake-variant-outline']} label="Grade" value={grade} />
    <Fact icon={iconIDs['clock-outline']} label="Hours" value={hours_string} />
  </InfoCard>
)

export const HealthInformation = ({allergies}: {allergies?: string}) =>
  allergies ? (
    <InfoCard title="Health Information">
      <Fact icon={iconIDs['alert-octagon-outline']} color="#e74c3c" label="Allergies" value={allergies} />
    </InfoCard>
  ) : null
