/*
 * Shows one draft in two views: the form while `isSent` is false, then a confirmation that lists
 * the recipients. The draft, its sent state and the lateness flag all come from
 * `useRestorableDraft`, and `submit` hands its `send` the request together with the text for a
 * failure.
 */
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {useLive} from '#/ui/reading'
import {SendingScreen} from '#/ui/SendingScreen'
import {useAskBeforeLeaving} from '#/ui/useAskBeforeLeaving'
import {useRestorableDraft} from '#/ui/useRestorableDraft'
import {BulkMessageForm} from './BulkMessageForm'
import {initialDraft} from './bulkMessage'

/** Sends a message to a list of phone numbers. */
export function SendTextsAndCalls({navigation, route}: ScreenProps<'sendTextsAndCalls'>) {
  const {credits: initialCredits = 0, savedPhoneNumbers} = route?.params ?? {}
  // Live data, since other admins may use credits at the same time.
  const account = useLive(show => Database.subscribeToTextsAndCalls(show), [])
  // The count passed in the route bridges the time until live data arrives. Because of `??`, a
  // live count of 0 is kept and doesn't fall back to the older number.
  const credits = account.value?.currentCredits ?? initialCredits
  const {draft, setDraft, isSent, isLate, send} = useRestorableDraft('texts and calls', () =>
    initialDraft(savedPhoneNumbers),
  )

  const {numbersText, numbers, message, shouldText, shouldCall} = draft
  // Prefilled numbers alone aren't input: with the saved numbers untouched and a message of only
  // spaces this is false, so leaving needs no question.
  const hasInput = message.trim() !== '' || numbersText !== initialDraft(savedPhoneNumbers).numbersText
  useAskBeforeLeaving(!isSent && hasInput)

  const submit = () => {
    Analytics.logEvent('touch_sendTextsAndCalls_send', {message, shouldText, shouldCall})
    void send(
      Database.sendTextsAndCalls(numbers, message, shouldText, shouldCall, 'texts and calls'),
      "We couldn't send your message. Please try again.",
    )
  }

  if (!isSent) {
    return <BulkMessageForm credits={credits} draft={draft} setDraft={setDraft} onSend={submit} />
  }
  return (
    <SendingScreen
      title="Sending Messages"
      text={
        numbers.length === 1
          ? 'Over the next few minutes, your message will be sent to this phone number:'
          : `Over the next few minutes, your messages will be sent to these ${numbers.length} phone numbers:`
      }
      recipients={numbers}
      isLate={isLate}
      button={{text: 'Done', onPress: () => navigation.goBack()}}
    />
  )
}
