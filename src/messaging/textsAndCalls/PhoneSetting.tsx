import {useState} from 'react'
import {View} from 'react-native'
import type {PhoneQuestion} from '#/data/accountFields'
import {PhoneChoice} from '#/people/PhoneChoice'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {save} from '#/ui/save'

/** Whether new members are asked for a phone number. A refused change goes back by itself. */
export function PhoneSetting() {
  const stored = useRead(() => Database.fetchPhoneQuestion(), [])
  const [chosen, setChosen] = useState<PhoneQuestion>()
  const value = chosen ?? stored.value
  const choose = (question: PhoneQuestion) => {
    setChosen(question)
    void save(Database.setPhoneQuestion(question), {undo: () => setChosen(now => (now === question ? value : now))})
  }
  return (
    <View>
      <PhoneChoice value={value} onChange={choose} />
    </View>
  )
}
