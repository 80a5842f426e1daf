import {useState} from 'react'
import {StyleSheet} from 'react-native'
import type {DynamicFormDefinition} from '#/core/dynamicForms'
import type {Failure} from '#/core/outcomes'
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
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {useAskBeforeLeaving} from '#/ui/useAskBeforeLeaving'
import {useOptimisticDraft} from '#/ui/useOptimisticDraft'
import {useScreenView} from '#/ui/useScreenView'
import {DynamicQuestion} from './DynamicQuestion'
import {deleteAccount} from './deleteAccount'
import {type DynamicAnswer, firstAnswer, isComplete, sentAnswer} from './dynamicAnswers'
import {globalForm} from './globalForms'
import {Thanks} from './Thanks'

/** A built-in form. Its answers are sent to an external form. */
export function DynamicForm({route}: ScreenProps<'dynamicForm'>) {
  const {navName = '', isGlobalForm, userIsCreator} = route?.params ?? {}
  const [form] = useState(() => (isGlobalForm ? globalForm(navName) : School.dynamicForm(navName)))
  const questions = form?.questions ?? []

  const known = useRead(async () => {
    if (!Rex.getLoginStatus()) return []
    const member = await Database.fetchAllUserData()
    return form?.questions.map(question => firstAnswer(question, member, Firebase.getUserID())) ?? []
  }, [form])
  const {draft, setDraft, isSent, send, sendViaOutbox} = useOptimisticDraft(
    `built-in form ${navName}`,
    () => new Map<number, string>(),
  )
  /** Counts failures. After each one, the questions are remounted, which reloads how many places are left. */
  const [failures, setFailures] = useState(0)
  const [isThrough, setIsThrough] = useState(true)
  const answers = questions.map((_, n): DynamicAnswer => draft.get(n) ?? known.value?.[n])

  useAskBeforeLeaving(draft.size > 0 && !isSent)
  useScreenView('dynamicForm', {details: {formID: navName}})

  const chosen = questions.flatMap(({options}, n) => {
    const answer = answers[n]
    return options && !Array.isArray(options) && answer ? [{n, list: options.dbSource, answer}] : []
  })
  /** Reserves all places that were selected, or none of them. */
  const takePlaces = async () => {
    const takings = await Promise.allSettled(chosen.map(({list, answer}) => Database.takePlace(navName, list, answer)))
    const places = takings.flatMap(taking => (taking.status === 'fulfilled' && taking.value ? [taking.value] : []))
    const failed = takings.find(taking => taking.status === 'rejected')
    if (!failed) return {places}
    void Promise.allSettled(places.map(Database.givePlaceBack)).then(readChoicesAnew)
    throw failed.reason
  }
  const readChoicesAnew = () => setFailures(count => count + 1)
  const chooseAgain = ({ending}: Failure) => {
    if (ending !== 'refused') return
    setDraft(now => new Map([...now].filter(([at]) => chosen.every(({n}) => n !== at))))
  }

  const submit = async (to: DynamicFormDefinition) => {
    const shown = questions.flatMap(({text, hidden}, n) => (hidden ? [] : [[text, sentAnswer(answers[n])]]))
    Analytics.logEvent('touch_dynamicForm_submit', {formID: navName, ...Object.fromEntries(shown)})
    const sentence = "We couldn't send your answers. Please try again."
    const given = answers.map(sentAnswer)
    if (navName === 'DeleteVantiloAccount') {
      // The user is signed out next, so this request can't wait in the outbox.
      const sending = Promise.resolve(Util.fillDynamicForm(to, given)).then(() => ({}))
      if (await send(sending, sentence)) deleteAccount(userIsCreator)
      return
    }
    // Reserves the places before the confirmation is shown, which would otherwise promise them.
    const taken = await save(takePlaces(), {sentence, undo: chooseAgain})
    if (!taken) return
    setIsThrough(false)
    const about = {title: to.title, places: taken.places}
    const sending = Database.sendToOutsideForm(Util.fillDynamicForm(to, given, false), about)
    if (await sendViaOutbox(sending, sentence)) setIsThrough(true)
    else readChoicesAnew()
  }

  const mayBeSent = isComplete(questions, answers)
  return (
    <ScreenContainer title={form?.title} wait={known}>
      {form && isSent ? (
        <Thanks
          text={form.confirmationMessage}
          isThrough={isThrough}
          style={[Style.get('headerText'), styles.confirmation]}
        />
      ) : null}
      {form && !isSent ? (
        <>
          {form.description ? <Text style={styles.description}>{form.description}</Text> : null}
          {questions.map((question, n) => (
            <DynamicQuestion
              key={`${question.text} ${failures}`}
              navName={navName}
              question={question}
              value={answers[n]}
              answer={value => setDraft(now => new Map(now).set(n, value))}
            />
          ))}
          <Button text="Submit" isIncomplete={!mayBeSent} style={styles.submit} onPress={() => submit(form)} />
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
