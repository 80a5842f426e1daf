/*
 * Loads the current choice, shows a new one at once and saves it in the background.
 */
import {View} from 'react-native'
import type {PhoneQuestion} from '#/data/accountFields'
import {PhoneQuestionChoice} from '#/people/PhoneQuestionChoice'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {save} from '#/ui/save'

/** Setting: whether new members are asked for a phone number. */
export function SignUpPhoneQuestionSetting() {
  const {value, setValue} = useRead<PhoneQuestion | undefined>(() => Database.fetchPhoneQuestion(), [])
  const choose = (question: PhoneQuestion) => {
    setValue(question)
    void save(Database.setPhoneQuestion(question), {
      // Undoes only its own change: if B is chosen and then C, a failure of B finds C on display
      // and leaves it there.
      undo: () => setValue(current => (current === question ? value : current)),
    })
  }
  return (
    <View>
      <PhoneQuestionChoice value={value} onChange={choose} />
    </View>
  )
}
