import {Checkbox} from '#/ui/Checkbox'
import {Text} from '#/ui/Text'
import type {Methods} from './audience'
import {ExpandSectionButton} from './ExpandSectionButton'

type Props = {
  methods: Methods
  isOpen: boolean
  /** Whether to offer text messages. Not every app has them, and not every sender may use them. */
  hasTextOption: boolean
  /** The same for automated phone calls. */
  hasCallOption: boolean
  onChange: (methods: Methods) => void
  onOpen: () => void
}

/** Selects how a notification is delivered. It always appears in the inbox. */
export function DeliveryMethods({methods, isOpen, hasTextOption, hasCallOption, onChange, onOpen}: Props) {
  if (!isOpen) {
    return (
      <>
        <Text>It will send as a push notification & email</Text>
        <ExpandSectionButton text="Change Method" onPress={onOpen} />
      </>
    )
  }
  const renderMethod = (key: keyof Methods, text: string) => (
    <Checkbox text={text} checked={methods[key]} onChange={isOn => onChange({...methods, [key]: isOn})} />
  )
  return (
    <>
      <Checkbox text="Message inbox (in the app)" checked disabled />
      {renderMethod('pushNotification', 'Push notification')}
      {renderMethod('email', 'Email')}
      {hasTextOption ? renderMethod('textMessage', 'Text message') : null}
      {hasCallOption ? renderMethod('phoneCall', 'Phone call') : null}
    </>
  )
}
