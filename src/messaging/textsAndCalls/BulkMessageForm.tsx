import {StyleSheet, View} from 'react-native'
import {fullName} from '#/core/names'
import {pluralize} from '#/core/text'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {Checkbox} from '#/ui/Checkbox'
import {FieldHeading} from '#/ui/FieldHeading'
import {HelpText} from '#/ui/HelpText'
import {InputBox} from '#/ui/InputBox'
import {palette} from '#/ui/palette'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {SubmitBar} from '#/ui/SubmitBar'
import {Text} from '#/ui/Text'
import {useUnfinishedEntry} from '#/ui/useUnfinishedEntry'
import {PreviewTextMessage} from '../PreviewTextMessage'
import {withAppAsSender} from '../textMessage'
import {type Draft, isReady, lengthStyle, withPhoneNumbers} from './bulkMessage'

type Props = {
  credits: number
  draft: Draft
  setDraft: (change: (draft: Draft) => Draft) => void
  onSend: () => void
}

export function BulkMessageForm({credits, draft, setDraft, onSend}: Props) {
  const {numbersText, numbers, message, shouldText, shouldCall} = draft
  const {unfinished, field} = useUnfinishedEntry(numbersText, text =>
    setDraft(previous => withPhoneNumbers(previous, text)),
  )
  // A number that the user is still typing doesn't count as invalid yet.
  const invalidCount = draft.invalidCount - Util.parsePhoneNumberList(unfinished)[1]
  const updateDraft = (fields: Partial<Draft>) => setDraft(previous => ({...previous, ...fields}))
  // The signed-in admin's own record.
  const sender = useRead(() => Database.fetchAllUserData(), []).value
  const {names, textMessagingEnabled, phoneCallsEnabled} = Rex.getConfig() ?? {}
  const maxLength = Glob.get('maxTextMessageCharacters')
  const isOverBudget = numbers.length > credits

  return (
    <ScreenContainer
      title="Send Texts & Calls"
      footer={
        <SubmitBar
          text={`Send to ${pluralize(numbers.length, 'number')}`}
          icon="send"
          isReady={isReady(draft, credits)}
          onPress={onSend}
        >
          <Text style={[styles.cost, isOverBudget && styles.tooMuch]}>
            {`This will use ${pluralize(numbers.length, 'phone credit')} (out of ${credits.toLocaleString()})`}
          </Text>
        </SubmitBar>
      }
      style={styles.body}
    >
      <InputBox
        header="Phone Numbers (U.S. only)"
        description="List the phone number(s) of everyone you'd like to send a message to. Separate the phone numbers with commas, new lines, or tabs. Once you send a message, we'll save all valid phone numbers here for next time."
        placeholder="(802) 555-0142, +1.802.555.0157"
        multiline
        minHeight={100}
        flexibleWidth
        autoCapitalize="none"
        {...field}
      />
      <View role="status">
        {invalidCount > 0 ? (
          <Text style={{color: palette.textMuted}}>{pluralize(invalidCount, 'invalid number')} will be skipped</Text>
        ) : null}
      </View>
      <InputBox
        header="Message"
        placeholder="Hey there!"
        multiline
        minHeight={80}
        flexibleWidth
        isInvalid={message.length > maxLength}
        value={message}
        onChangeText={text => updateDraft({message: text})}
      />
      <Text style={[styles.length, lengthStyle(message)]}>{`${message.length}/${maxLength}`}</Text>

      <FieldHeading text="Delivery" style={{marginTop: 12}} />
      {textMessagingEnabled ? (
        <Checkbox text="Send as text message" checked={shouldText} onChange={isOn => updateDraft({shouldText: isOn})} />
      ) : null}
      {phoneCallsEnabled ? (
        <Checkbox
          text="Send as automated phone call"
          checked={shouldCall}
          onChange={isOn => updateDraft({shouldCall: isOn})}
        />
      ) : null}
      {shouldCall ? (
        <HelpText
          noteStyle
          text={`Automated phone calls will begin by saying that the message was sent by ${fullName(sender)} at ${names?.full ?? ''}.${
            shouldText
              ? ''
              : "\n\nTip: Automated phone calls won't leave a voicemail if unanswered, so we recommend sending your message as a text too."
          }`}
        />
      ) : null}
      {shouldText ? (
        <>
          <FieldHeading text="Text Message Preview" style={{marginTop: 20}} />
          <PreviewTextMessage message={withAppAsSender(message)} />
        </>
      ) : null}
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  // The first field already has a margin above it.
  body: {paddingTop: 6},
  cost: {textAlign: 'center', color: palette.textMuted},
  tooMuch: {color: Glob.get('dangerRed'), fontWeight: 'bold'},
  length: {marginTop: 4, textAlign: 'right'},
})
