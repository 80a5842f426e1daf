import {useCallback, useMemo, useState} from 'react'
import {StyleSheet} from 'react-native'
import {QuestionView} from '#/blocks/BlockView'
import {AnsweringContext} from '#/blocks/question/answering'
import type {Answer, Answers} from '#/core/blocks'
import {dayAnswer, misses, questionsIn, withPrefills} from '#/core/formAnswers'
import type {ScreenProps} from '#/core/routes'
import {viewerIsDemo} from '#/people/viewerIsDemo'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {allOf, useRead} from '#/ui/reading'
import {useAskBeforeLeaving} from '#/ui/useAskBeforeLeaving'
import {useOptimisticDraft} from '#/ui/useOptimisticDraft'
import {useScreenView} from '#/ui/useScreenView'
import {useToday} from '#/ui/useToday'
import {useWhen} from '#/ui/useWhen'
import {ContentRenderer} from '../ContentRenderer'
import {useContent} from '../useContent'
import {useMayEdit} from '../useMayEdit'
import {FormThanks} from './FormThanks'
import {answersToCopy, answersToPost, answersToSave} from './submission'

/** A form made of blocks. The answers are sent to the app's admins. */
export function Form({route}: ScreenProps<'form'>) {
  const params = route?.params
  const {navName = '', txtName = ''} = params ?? {}
  const reading = useContent(navName)
  const content = {...reading, ...allOf([reading, useRead(() => QuestionView.fetch(), [])])}
  const mayEdit = useMayEdit(navName)
  const {stored, blocks, member} = content.value ?? {}
  const about = {navName, title: stored?.title || txtName}

  const questions = useMemo(() => questionsIn(blocks ?? []), [blocks])
  const {draft, setDraft, isSent, sendViaOutbox, startNew} = useOptimisticDraft<Answers>(`form ${navName}`, () => ({}))
  const answer = useCallback((id: string, value: Answer) => setDraft(now => ({...now, [id]: value})), [setDraft])
  const [justSaved, setJustSaved] = useState<Answers>({})
  const saved = {...member?.savedFormAnswers?.[navName], ...justSaved}
  const today = dayAnswer(useToday())
  const answers = withPrefills(draft, questions, {member, saved, today})

  /** The number of responses that are still being sent. */
  const [waiting, setWaiting] = useState(0)
  const isAnswering = !isSent && reading.editor !== 'open'
  useAskBeforeLeaving(isAnswering && Object.keys(draft).length > 0)

  useScreenView('form', {details: {navName, title: txtName}})
  const isLoaded = blocks !== undefined
  useWhen(isLoaded, () => Analytics.logEvent('action_form_loadedQuestions', {...about, contentItems: blocks}))

  const submit = async () => {
    Analytics.logEvent('touch_form_submit', about)
    if (viewerIsDemo()) return void sendViaOutbox(Promise.resolve())
    setWaiting(count => count + 1)
    const toSave = answersToSave(questions, answers)
    setJustSaved({...justSaved, ...toSave})
    if (Object.keys(toSave).length > 0) {
      Analytics.logEvent('action_form_savingAnswers', {...about, answersToSave: toSave})
      // These answers only prefill the form next time, so a failure does no harm.
      Database.setUserSavedFormAnswers(navName, toSave).catch(() => {})
    }
    const {googleFormID} = stored ?? {}
    const {fieldIDs, values} = answersToCopy(questions, answers)
    const copy = googleFormID ? Util.sendForm(googleFormID, fieldIDs, values, [], false) : undefined
    const posting = Database.postFormResponse(navName, answersToPost(questions, answers), {title: about.title, copy})
    const isThrough = await sendViaOutbox(posting, "We couldn't send your answers. Please try again.")
    setWaiting(count => count - 1)
    if (isThrough && copy) Analytics.logEvent('action_form_submittingGoogleForm', {...about, googleFormID, answers})
  }

  const answerAgain = () => {
    Analytics.logEvent('touch_form_submitAnotherResponse', about)
    startNew()
  }

  if (isSent) {
    return (
      <FormThanks
        params={params}
        title={about.title}
        mayEdit={mayEdit}
        message={stored?.confirmationMessage}
        answerAgain={stored?.promptToSubmitAnotherResponse ? answerAgain : undefined}
        isThrough={waiting === 0}
      />
    )
  }
  const isMissing = misses(questions, answers)
  return (
    <AnsweringContext value={{answers, answer}}>
      <ContentRenderer
        params={params}
        content={content}
        title={about.title}
        mayEdit={mayEdit}
        FormSubmitButton={
          <Button
            text="Submit"
            isIncomplete={isMissing}
            style={styles.submit}
            textStyle={{fontWeight: 'bold'}}
            onPress={submit}
          />
        }
      />
    </AnsweringContext>
  )
}

const styles = StyleSheet.create({submit: {marginTop: 40, marginBottom: 300}})
