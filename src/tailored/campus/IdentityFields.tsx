import {ButtonSwitches} from '#/ui/ButtonSwitches'
import {InputBox} from '#/ui/InputBox'
import type {Identity} from './identity'

type Props = {
  identity: Identity
  onChange: (changes: Partial<Identity>) => void
  onBlurID?: () => void
}

/** Inputs for a person's role and id at the campus. */
export function RoleAndIDFields({identity, onChange, onBlurID}: Props) {
  const isStudent = identity.type === 'student'
  return (
    <>
      <ButtonSwitches
        header="I am a..."
        leftOption="Student"
        rightOption="Employee"
        initialButtonState={isStudent ? 'left' : 'right'}
        leftAction={() => onChange({type: 'student'})}
        rightAction={() => onChange({type: 'employee'})}
      />
      <InputBox
        header={isStudent ? 'Student ID Number' : 'Last 4 Digits of Your Social Security Number'}
        description={
          isStudent
            ? 'This can be found on your Student ID card.'
            : 'This will be used to check whether you have submitted your COVID-19 test results yet.'
        }
        value={identity.id}
        onChangeText={id => onChange({id})}
        onBlur={onBlurID}
      />
    </>
  )
}

export const NameFields = ({identity, onChange}: Pick<Props, 'identity' | 'onChange'>) => (
  <>
    <InputBox header="First Name" value={identity.firstName} onChangeText={firstName => onChange({firstName})} />
    <InputBox header="Last Name" value={identity.lastName} onChangeText={lastName => onChange({lastName})} />
  </>
)
