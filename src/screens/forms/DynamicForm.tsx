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
import {useRestorableDraft} from '#/ui/useRestorableDraft'
import {useScreenView} from '#/ui/useScreenView'
import {DynamicQuestion} from './DynamicQuestion'
import {type DynamicAnswer, isComplete, prefilledAnswer, sentAnswer} from './dynamicAnswers'
import {globalForm} from './globalForms'
import {stopNotificationsAndSignOut} from './stopNotificationsAndSignOut'
import {Thanks} from './Thanks'

/**
 * A built-in form. Its answers are sent to an external form. Some questions have a limited number of places for each
 * choice, which are reserved before sending.
 */
export function DynamicForm({route}: ScreenProps<'dynamicForm'>) {
  const {navName = '', isGlobalForm, userIsCreator} = route?.params ?? {}
  // Global forms exist in every app, to contact the platform's staff.
  const [form] = useState(() => (isGlobalForm ? globalForm(navName) : School.dynamicForm(navName)))
  const questions = form?.questions ?? []

  const prefills = useRead(async () => {
    if (!Rex.getLoginStatus()) return []
    const member = await Database.fetchAllUserData()
    return form?.questions.map(question => prefilledAnswer(question, member, Firebase.getUserID())) ?? []
  }, [form])
  const {draft, setDraft, isSent, send, sendViaOutbox} = useRestorableDraft(
    `built-in form ${navName}`,
    () => new Map<number, string>(),
  )
  /**
   * The number of failed attempts. After each one, the questions are remounted, which reloads how many places are left.
   */
  const [failures, setFailures] = useState(0)
  const [isPending, setIsPending] = useState(false)
  const answers = questions.map((_, n): DynamicAnswer => draft.get(n) ?? prefills.value?.[n])

  useAskBeforeLeaving(draft.size > 0 && !isSent)
  useScreenView('dynamicForm', {details: {formID: navName}})

  const selectedPlaces = questions.flatMap(({options}, n) => {
    const answer = answers[n]
    return options && !Array.isArray(options) && answer ? [{n, list: options.dbSource, answer}] : []
  })
  /** Reserves all selected places. If one can't be reserved, the others are given back. */
  const reservePlaces = async () => {
    const results = await Promise.allSettled(
      selectedPlaces.map(({list, answer}) => Database.reservePlace(navName, list, answer)),
    )
    const places = results.flatMap(result => (result.status === 'fulfilled' && result.value ? [result.value] : []))
    const failure = results.find(result => result.status === 'rejected')
    if (!failure) return {places}
    void Promise.allSettled(places.map(Database.releasePlace)).then(reloadChoices)
    throw failure.reason
  }
  const reloadChoices = () => setFailures(count => count + 1)
  /** If there was no place left, the user selects again. Without a response, the selection stays. */
  const clearSelectedPlaces = ({ending}: Failure) => {
    if (ending !== 'refused') return
    setDraft(previous => new Map([...previous].filter(([index]) => selectedPlaces.every(({n}) => n !== index))))
  }

  const submit = async (definition: DynamicFormDefinition) => {
    const visibleAnswers = questions.flatMap(({text, hidden}, n) => (hidden ? [] : [[text, sentAnswer(answers[n])]]))
    Analytics.logEvent('touch_dynamicForm_submit', {formID: navName, ...Object.fromEntries(visibleAnswers)})
    const errorMessage = "We couldn't send your answers. Please try again."
    const answersToSend = answers.map(sentAnswer)
    if (navName === 'DeleteVantiloAccount') {
      // The user is signed out next, so this request can't wait in the outbox.
      const request = Util.fillDynamicForm(definition, answersToSend).then(() => ({}))
      const appID = School.getDatabaseAppID()
      // If the user has opened another app meanwhile, its scheduled notifications must stay.
      if (await send(request, errorMessage)) {
        stopNotificationsAndSignOut(userIsCreator && School.getDatabaseAppID() === appID)
      }
      return
    }
    // The places are reserved before the confirmation is shown, which promises them.
    const reservation = await save(reservePlaces(), {errorMessage, undo: clearSelectedPlaces})
    if (!reservation) return
    setIsPending(true)
    const details = {title: definition.title, places: reservation.places}
    const request = Database.sendToOutsideForm(Util.dynamicFormURL(definition, answersToSend), details)
    if (await sendViaOutbox(request, errorMessage)) setIsPending(false)
    else reloadChoices()
  }

  const canSubmit = isComplete(questions, answers)
  return (
    <ScreenContainer title={form?.title} wait={prefills}>
      {form && isSent ? (
        <Thanks
          text={form.confirmationMessage}
          isDelivered={!isPending}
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
              onAnswer={value => setDraft(previous => new Map(previous).set(n, value))}
            />
          ))}
          <Button text="Submit" isIncomplete={!canSubmit} style={styles.submit} onPress={() => submit(form)} />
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
