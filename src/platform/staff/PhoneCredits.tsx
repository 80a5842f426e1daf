import {useState} from 'react'
import {isAmount, parseAmount} from '#/money/amounts'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Button} from '#/ui/Button'
import {InputBox} from '#/ui/InputBox'
import {useLive} from '#/ui/reading'
import {SectionHeading} from '#/ui/SectionHeading'
import {Style} from '#/ui/Style'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'

/** The credits that pay for the app's text messages and calls. */
export function PhoneCredits() {
  const textsAndCalls = useLive(show => Database.subscribeToTextsAndCalls(show), []).value
  // 0 while loading, and nothing if the app has no credits yet.
  const oldPhoneCredits = textsAndCalls === undefined ? 0 : textsAndCalls?.currentCredits
  const [newPhoneCredits, setNewPhoneCredits] = useState('')
  const credits = Math.floor(parseAmount(newPhoneCredits) ?? 0)
  const isInvalid = !isAmount(newPhoneCredits)

  const setCredits = () => {
    Analytics.logEvent('touch_superAdminDashboard_setPhoneCredits', {oldPhoneCredits, newPhoneCredits})
    void save(Database.superAdminUpdatePhoneCredits(credits), {
      undo: () => setNewPhoneCredits(current => current || newPhoneCredits),
    })
    setNewPhoneCredits('')
  }

  return (
    <>
      <SectionHeading>Phone Credits</SectionHeading>
      <Text style={Style.get('subheaderText')}>Current: {oldPhoneCredits}</Text>
      <InputBox
        placeholder="Enter a new value here"
        keyboardType="numeric"
        value={newPhoneCredits}
        onChangeText={setNewPhoneCredits}
        isInvalid={newPhoneCredits !== '' && isInvalid}
      />
      {newPhoneCredits ? (
        <Button text="Set Phone Credits" small flat align="left" isIncomplete={isInvalid} onPress={setCredits} />
      ) : null}
    </>
  )
}
