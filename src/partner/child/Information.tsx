import dayjs from 'dayjs'
import {exitReasonText, genderOf, genders, householdIncomes, householdIncomeText, longDate} from '#/core/childTexts'
import {iconIDs} from '#/core/icons'
import type {Child} from '#/core/partnerRecords'
import {DatePicker} from '#/ui/DatePicker'
import {Dropdown} from '#/ui/Dropdown'
import {InputBox} from '#/ui/InputBox'
import {TitledCard} from '#/ui/TitledCard'
import type {Corrections, NewerTexts} from './corrections'
import {Fact} from './Fact'
import {QuietBox} from './QuietBox'

type Props = {
  child: Child
  /** Only set while the record is being edited. */
  onChange?: (change: Corrections) => void
  /** Texts that others have saved since the user started editing. */
  newerTexts: NewerTexts
}

type TextProps = Props & {
  field: 'program' | 'grade' | 'student_id' | 'dominant_language' | 'allergies'
  label: string
  icon: string
  color?: string
}

const TextFact = ({child, onChange, newerTexts, field, label, ...icon}: TextProps) => (
  <Fact {...icon} label={label} value={child[field]}>
    {onChange && (
      <InputBox
        flexibleWidth
        header={label}
        value={child[field]}
        newer={newerTexts[field]}
        onChangeText={text => onChange({[field]: text})}
        style={noGap}
      />
    )}
  </Fact>
)

const noGap = {marginTop: 0}

export function BasicInformation(props: Props) {
  const {child, onChange} = props
  const {birth_date, gender, hours_string} = child
  return (
    <TitledCard title="Basic Information">
      <Fact icon={iconIDs['cake-variant-outline']} label="Birth Date" value={longDate(birth_date)}>
        {onChange && (
          <DatePicker
            noHeaderMargin
            header="Birth Date"
            selectedDate={birth_date ? dayjs(birth_date).toDate() : null}
            onDateChange={day => onChange({birth_date: dayjs(day).format('YYYY-MM-DD')})}
          />
        )}
      </Fact>
      <Fact icon={genderOf(gender).icon} label="Gender" value={genderOf(gender).text}>
        {onChange && (
          <Dropdown<string>
            allowOther
            flexibleWidth
            header="Gender"
            headerStyle={noGap}
            items={genders}
            value={gender}
            onSelect={newGender => onChange({gender: newGender})}
          />
        )}
      </Fact>
      <TextFact {...props} field="program" label="Program" icon={iconIDs['cake-variant-outline']} />
      <TextFact {...props} field="grade" label="Grade" icon={iconIDs['cake-variant-outline']} />
      <TextFact {...props} field="student_id" label="Student ID" icon={iconIDs.idcard} />
      <Fact icon={iconIDs['clock-outline']} label="Hours" value={hours_string} />
    </TitledCard>
  )
}

export function AdditionalInformation(props: Props) {
  const {child, onChange} = props
  const {ethnicity, household_income} = child
  return (
    <TitledCard title="Additional Information">
      <Fact
        icon={iconIDs['account-group-outline']}
        label="Race and Ethnicity"
        value={ethnicity?.join(', ') ?? (onChange && '(None specified)')}
      />
      <Fact icon="money" label="Household Income" value={householdIncomeText(household_income)}>
        {onChange && (
          <Dropdown
            flexibleWidth
            header="Household Income"
            headerStyle={noGap}
            items={householdIncomes}
            value={household_income}
            onSelect={newIncome => onChange({household_income: newIncome})}
          />
        )}
      </Fact>
      <TextFact {...props} field="dominant_language" label="Dominant Language" icon={iconIDs.language} />
      <TextFact
        {...props}
        field="allergies"
        label="Allergies"
        icon={iconIDs['alert-octagon-outline']}
        color="#e74c3c"
      />
    </TitledCard>
  )
}

export const EnrollmentInformation = ({child: {first_day, last_day, exit_reason, exit_notes}}: {child: Child}) => (
  <TitledCard title="Enrollment Information">
    <Fact icon={iconIDs['calendar-range']} label="First Day" value={longDate(first_day)} />
    {last_day ? (
      <>
        <Fact icon={iconIDs['calendar-range']} label="Last Day" value={longDate(last_day)} />
        <Fact icon={iconIDs['exit-run']} label="Exit Reason" value={exitReasonText(exit_reason)} />
        {exit_notes ? <QuietBox label="Exit Notes:" text={exit_notes} /> : null}
      </>
    ) : null}
  </TitledCard>
)
