import {Checkbox} from '#/ui/Checkbox'
import {Text} from '#/ui/Text'
import type {Methods} from './audience'
import {SectionButton} from './SectionButton'

type Props = {
  methods: Methods
  isOpen: boolean
  /** Texts and calls cost credits, and not every app or sender has them. */
  offersTexts: boolean
  offersCalls: boolean
  onChange: (methods: Methods) => void
  onOpen: () => void
}

/** On which ways a notification travels; the inbox gets it always. */
export function DeliveryMethods({methods, isOpen, offersTexts, offersCalls, onChange, onOpen}: Props) {
  if (!isOpen) {
    return (
      <>
        <Text>It will send as a push notification & email</Text>
        <SectionButton text="Change Method" onPress={onOpen} />
      </>
    )
  }
  const method = (key: keyof Methods, text: string) => (
    <Checkbox text={text} checked={methods[key]} onChange={isOn => onChange({...methods, [key]: isOn})} />
  )
  return (
    <>
      <Checkbox text="Message inbox (in the app)" checked disabled />
      {method('pushNotification', 'Push notification')}
      {method('email', 'Email')}
      {offersTexts ? method('textMessage', 'Text message') : null}
      {offersCalls ? method('phoneCall', 'Phone call') : null}
    </>
  )
}
