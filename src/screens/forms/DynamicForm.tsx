import {useEffect, useState} from 'react'
import {StyleSheet} from 'react-native'
import type {DynamicFormDefinition} from '#/core/dynamicForms'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {useAskBeforeLeaving} from '#/ui/useAskBeforeLeaving'
import {useSentDraft} from '#/ui/useSentDraft'
import {DynamicQuestion} from './DynamicQuestion'
import {deleteAccount} from './deleteAccount'
import {type DynamicAnswer, firstAnswer, isComplete, sentAnswer} from './dynamicAnswers'
import {globalForm} from './globalForms'

/** A built-in form, whose answers go to an outside one. */
export function DynamicForm({navigation, route}: ScreenProps<'dynamicForm'>) {
  const {navName = '', isGlobalForm, userIsCreator} = route?.params ?? {}
  const [form] = useState(() => (isGlobalForm ? globalForm(navName) : School.dynamicForm(navName)))
  const questions = form?.questions ?? []

  const known = useRead(async () => {
    if (!Rex.getLoginStatus()) return []
    const member = await Database.fetchAllUserData()
    return form?.questions.map(question => firstAnswer(question, member, Firebase.getUserID())) ?? []
  }, [form])
  const {draft, setDraft, isSent, send} = useSentDraft(`built-in form ${navName}`, () => ({
    typed: new Map<number, string>(),
    /** A second try takes no second place. */
    places: new Set<string>(),
  }))
  const {typed, places} = draft
  const answers = questions.map((_, n): DynamicAnswer => typed.get(n) ?? known.value?.[n])

  useAskBeforeLeaving(navigation, typed.size > 0 && !isSent)
  useEffect(() => Analytics.logEvent('view_dynamicForm', {formID: navName}), [navName])

  const deliver = async (to: DynamicFormDefinition) => {
    for (const [n, {options}] of questions.entries()) {
      const answer = answers[n]
      if (!options || Array.isArray(options) || !answer) continue
      const place = `${options.dbSource}/${answer}`
      if (!places.has(place)) await Database.takePlace(navName, options.dbSource, answer)
      places.add(place)
    }
    await Util.fillDynamicForm(to, answers.map(sentAnswer))
    return {success: true}
  }

  const submit = async (to: DynamicFormDefinition) => {
    const shown = questions.flatMap(({text, hidden}, n) => (hidden ? [] : [[text, sentAnswer(answers[n])]]))
    Analytics.logEvent('touch_dynamicForm_submit', {formID: navName, ...Object.fromEntries(shown)})
    const reply = await send(deliver(to), "We couldn't send your answers. Please try again.")
    if (reply && navName === 'DeleteVantiloAccount') deleteAccount(userIsCreator)
  }

  const mayBeSent = isComplete(questions, answers)
  return (
    <ScreenContainer navigation={navigation} title={form?.title} wait={known}>
      {form && isSent ? (
        <Text style={[Style.get('headerText'), styles.confirmation]}>{form.confirmationMessage}</Text>
      ) : null}
      {form && !isSent ? (
        <>
          {form.description ? <Text style={styles.description}>{form.description}</Text> : null}
          {questions.map((question, n) => (
            <DynamicQuestion
              key={question.text}
              navName={navName}
              question={question}
              value={answers[n]}
              answer={value => setDraft(now => ({...now, typed: new Map(now.typed).set(n, value)}))}
            />
          ))}
          <Button text="Submit" asleep={!mayBeSent} style={styles.submit} onPress={() => void submit(form)} />
        </>
      ) : null}
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  description: {fontSize: 16},
  submit: {marginTop: 40},
  confirmation: {margin: 30, fontSize: 22, textAlign: 'center'},
})
