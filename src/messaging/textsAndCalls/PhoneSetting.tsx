import {View} from 'react-native'
import type {PhoneQuestion} from '#/data/accountFields'
import {PhoneChoice} from '#/people/PhoneChoice'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {save} from '#/ui/save'

/** Setting for whether new members are asked for a phone number. A refused change is rolled back. */
export function PhoneSetting() {
  const {value, show} = useRead<PhoneQuestion | undefined>(() => Database.fetchPhoneQuestion(), [])
  const choose = (question: PhoneQuestion) => {
    show(question)
    void save(Database.setPhoneQuestion(question), {undo: () => show(now => (now === question ? value : now))})
  }
  return (
    <View>
      <PhoneChoice value={value} onChange={choose} />
    </View>
  )
}
