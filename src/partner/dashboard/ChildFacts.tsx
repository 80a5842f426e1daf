import {genderOf, longDate} from '#/core/childTexts'
import type {Child, Classroom} from '#/core/partnerRecords'
import type {Reading} from '#/ui/reading'
import {ClassroomFact} from '../child/ClassroomFact'
import {Fact} from '../child/Fact'
import {InfoCard, Nothing} from './InfoCard'

export const ClassroomInformation = ({classrooms}: {classrooms: Reading<Classroom[]>}) => (
  <InfoCard title="Classroom Information" wait={classrooms}>
    {classrooms.value?.length ? (
      classrooms.value.map(classroom => <ClassroomFact key={classroom.id} classroom={classroom} />)
    ) : (
      <Nothing text="No classroom information available" />
    )}
  </InfoCard>
)

const cake = '0e52f4e2-68e5-40f5-bd8e-2aa22e80d868'

export const BasicInformation = ({child: {birth_date, gender, program, grade, hours_string}}: {child: Child}) => (
  <InfoCard title="Basic Information">
    <Fact icon={cake} label="Birth Date" value={longDate(birth_date)} />
    <Fact icon={genderOf(gender).icon} label="Gender" value={genderOf(gender).text} />
    <Fact icon={cake} label="Program" value={program} />
    <Fact icon={cake} label="Grade" value={grade} />
    <Fact icon="46e962ab-43a3-48d6-acdd-8eb7f60d9405" label="Hours" value={hours_string} />
  </InfoCard>
)

export const HealthInformation = ({allergies}: {allergies?: string}) =>
  allergies ? (
    <InfoCard title="Health Information">
      <Fact icon="ab63e4da-7ea6-4f8e-a437-4687707517a2" color="#e74c3c" label="Allergies" value={allergies} />
    </InfoCard>
  ) : null
