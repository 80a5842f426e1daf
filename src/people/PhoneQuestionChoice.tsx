import type {PhoneQuestion} from '#/data/accountFields'
import {HelpText} from '#/ui/HelpText'
import {Multiselect} from '#/ui/Multiselect'
import {withBold} from '#/ui/withBold'

const choices: {key: PhoneQuestion; text: string; consequence: string}[] = [
  {
    key: 'required',
    text: 'Phone numbers are *required*',
    consequence: 'they will be required to provide their phone number.',
  },
  {
    key: 'optional',
    text: 'Phone numbers are *optional*',
    consequence: 'they will be asked for their phone number, but it will be optional.',
  },
  {
    key: 'off',
    text: "*Don't ask* users for phone numbers",
    consequence: "your app won't ask them for their phone number.",
  },
]

type Props = {
  /** Undefined while it is loading. */
  value?: PhoneQuestion
  onChange: (value: PhoneQuestion) => void
}

/** Lets admins choose whether the sign-up form asks for a phone number. The caller stores the choice. */
export const PhoneQuestionChoice = ({value, onChange}: Props) => (
  <>
    <Multiselect
      radio
      label="Ask Users for Phone Numbers?"
      items={choices.map(({key, text}) => ({key, text: withBold(text), value: key === value}))}
      onToggle={key => onChange(key as PhoneQuestion)}
    />
    <HelpText
      text={`When a new member creates an account, ${choices.find(({key}) => key === (value ?? 'off'))?.consequence}`}
    />
  </>
)
