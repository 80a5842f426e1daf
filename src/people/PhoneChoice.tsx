import {View} from 'react-native'
import type {PhoneQuestion} from '#/data/accountFields'
import {Checkbox} from '#/ui/Checkbox'
import {HelpText} from '#/ui/HelpText'
import {Text} from '#/ui/Text'

const choices: {value: PhoneQuestion; before?: string; strong: string; after?: string}[] = [
  {value: 'required', before: 'Phone numbers are ', strong: 'required'},
  {value: 'optional', before: 'Phone numbers are ', strong: 'optional'},
  {value: 'off', strong: "Don't ask", after: ' users for phone numbers'},
]

const consequences: Record<PhoneQuestion, string> = {
  required: 'they will be required to provide their phone number.',
  optional: 'they will be asked for their phone number, but it will be optional.',
  off: "your app won't ask them for their phone number.",
}

type Props = {
  /** Nothing until it is known. */
  value?: PhoneQuestion
  onChange: (value: PhoneQuestion) => void
}

/** Admins decide here whether signing up asks for a phone number; storing it is the caller's part. */
export const PhoneChoice = ({value, onChange}: Props) => (
  <View role="radiogroup">
    {choices.map(({value: choice, before, strong, after}) => (
      <Checkbox
        key={choice}
        radio
        text={
          <>
            {before}
            <Text style={{fontWeight: 'bold'}}>{strong}</Text>
            {after}
          </>
        }
        checked={choice === value}
        onChange={() => onChange(choice)}
      />
    ))}
    <HelpText text={`When a new member creates an account, ${consequences[value ?? 'off']}`} />
  </View>
)
