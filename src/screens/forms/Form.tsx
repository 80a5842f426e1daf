import {useCallback, useMemo, useState} from 'react'
import {StyleSheet} from 'react-native'
import {QuestionView} from '#/blocks/BlockView'
import {AnswersContext} from '#/blocks/question/answersContext'
import type {Answer, Answers} from '#/core/blocks'
import {dayAnswer, isAnswerMissing, questionsIn, withPrefills} from '#/core/formAnswers'
import type {ScreenProps} from '#/core/routes'
import {isAppStoreReviewer} from '#/people/isAppStoreReviewer'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {combineReads, useRead} from '#/ui/reading'
import {useAskBeforeLeaving} from '#/ui/useAskBeforeLeaving'
import {useRestorableDraft} from '#/ui/useRestorableDraft'
import {useScreenView} from '#/ui/useScreenView'
import {useToday} from '#/ui/useToday'
import {useWhen} from '#/ui/useWhen'
import {ContentRenderer} from '../ContentRenderer'
import {useBlockScreen} from '../useBlockScreen'
import {useMayEdit} from '../useMayEdit'
import {FormThanks} from './FormThanks'
import {answersForGoogleForm, answersForNextPrefill, answersToSend} from './submission'

/** A form made of blocks. The answers are sent to the app's admins. */
export function Form({route}: ScreenProps<'form'>) {
  const params = route?.params
  const {navName = '', txtName = ''} = params ?? {}
  const blockScreen = useBlockScreen(navName)
  // Also waits for the component that renders questions. It is loaded on demand, since other screens don't need it.
  const screen = {...blockScreen, ...combineReads([blockScreen, useRead(() => QuestionView.fetch(), [])])}
  const mayEdit = useMayEdit(navName)
  const {stored, blocks, member} = screen.value ?? {}
  const eventDetails = {navName, title: stored?.title || txtName}

  const questions = useMemo(() => questionsIn(blocks ?? []), [blocks])
  const {draft, setDraft, isSent, sendViaOutbox, startNew} = useRestorableDraft<Answers>(`form ${navName}`, () => ({}))
  const onAnswer = useCallback(
    (id: string, value: Answer) => setDraft(previous => ({...previous, [id]: value})),
    [setDraft],
  )
  const [justSaved, setJustSaved] = useState<Answers>({})
  const savedAnswers = {...member?.savedFormAnswers?.[navName], ...justSaved}
  const today = dayAnswer(useToday())
  const answers = withPrefills(draft, questions, {member, saved: savedAnswers, today})

  /** The number of responses that are still being sent. */
  const [pendingCount, setPendingCount] = useState(0)
  const isAnswering = !isSent && screen.editorState !== 'open'
  useAskBeforeLeaving(isAnswering && Object.keys(draft).length > 0)

  useScreenView('form', {details: {navName, title: txtName}})
  const isLoaded = blocks !== undefined
  useWhen(isLoaded, () => Analytics.logEvent('action_form_loadedQuestions', {...eventDetails, contentItems: blocks}))

  const submit = async () => {
    Analytics.logEvent('touch_form_submit', eventDetails)
    // Reviewers of the app stores send nothing, and only see the confirmation.
    if (isAppStoreReviewer()) return void sendViaOutbox(Promise.resolve())
    setPendingCount(count => count + 1)
    const toSave = answersForNextPrefill(questions, answers)
    setJustSaved({...justSaved, ...toSave})
    if (Object.keys(toSave).length > 0) {
      Analytics.logEvent('action_form_savingAnswers', {...eventDetails, answersToSave: toSave})
      // These answers only prefill the form next time, so a failure does no harm.
      Database.setUserSavedFormAnswers(navName, toSave).catch(() => {})
    }
    const {googleFormID} = stored ?? {}
    const {fieldIDs, values} = answersForGoogleForm(questions, answers)
    const googleFormURL = googleFormID ? Util.submissionURL(googleFormID, fieldIDs, values) : undefined
    const request = Database.postFormResponse(navName, answersToSend(questions, answers), {
      title: eventDetails.title,
      copy: googleFormURL,
    })
    const isDelivered = await sendViaOutbox(request, "We couldn't send your answers. Please try again.")
    setPendingCount(count => count - 1)
    if (isDelivered && googleFormURL)
      Analytics.logEvent('action_form_submittingGoogleForm', {...eventDetails, googleFormID, answers})
  }

  const answerAgain = () => {
    Analytics.logEvent('touch_form_submitAnotherResponse', eventDetails)
    startNew()
  }

  if (isSent) {
    return (
      <FormThanks
        params={params}
        title={eventDetails.title}
        mayEdit={mayEdit}
        message={stored?.confirmationMessage}
        onAnswerAgain={stored?.promptToSubmitAnotherResponse ? answerAgain : undefined}
        isDelivered={pendingCount === 0}
      />
    )
  }
  const isIncomplete = isAnswerMissing(questions, answers)
  return (
    <AnswersContext value={{answers, onAnswer}}>
      <ContentRenderer
        params={params}
        screen={screen}
        title={eventDetails.title}
        mayEdit={mayEdit}
        FormSubmitButton={
          <Button
            text="Submit"
            isIncomplete={isIncomplete}
            style={styles.submit}
            textStyle={{fontWeight: 'bold'}}
            onPress={submit}
          />
        }
      />
    </AnswersContext>
  )
}

const styles = StyleSheet.create({submit: {marginTop: 40, marginBottom: 300}})
