import {StyleSheet, View} from 'react-native'
import type {QuestionBlock} from '#/core/blocks'
import {Checkbox} from '#/ui/Checkbox'
import {FieldHeading} from '#/ui/FieldHeading'
import {InputBox} from '#/ui/InputBox'
import type {Edit} from '../editing/contract'

type Props = {question: QuestionBlock; change: Edit<QuestionBlock>['change']}

const memberFields = [
  {key: 'fullName', text: 'Whole name'},
  {key: 'firstName', text: 'First name'},
  {key: 'lastName', text: 'Last name'},
  {key: 'email', text: 'Email address'},
  {key: 'phoneNumber', text: 'Phone number'},
] as const

/** Further options for a question in a form: prefilled answers, limits for dates, and a linked Google Form. */
export function AdvancedOptions({question, change}: Props) {
  const {inputType = '', prefillWithSavedFormAnswers: saved, prefillWithUserField: field} = question
  const prefill = (
    prefillWithSavedFormAnswers: true | null,
    prefillWithUserField: QuestionBlock['prefillWithUserField'],
  ) => change({prefillWithSavedFormAnswers, prefillWithUserField})

  return (
    <View style={styles.whole}>
      {['text', 'number', 'dropdown'].includes(inputType) ? (
        <View role="radiogroup" accessibilityLabel="Pre-fill Options">
          <FieldHeading text="Pre-fill Options" />
          <Checkbox
            radio
            text="Don't pre-fill the answer"
            checked={!saved && !field}
            onChange={() => prefill(null, null)}
          />
          <Checkbox
            radio
            text="Pre-fill with user's previous answer"
            checked={Boolean(saved)}
            onChange={() => prefill(true, null)}
          />
          {inputType === 'text' ? (
            <Checkbox
              radio
              text={field ? "Pre-fill with the user's..." : 'Pre-fill with specific user info'}
              checked={Boolean(field)}
              onChange={() => prefill(null, 'firstName')}
            />
          ) : null}
          {inputType === 'text' && field
            ? memberFields.map(({key, text}) => (
                <Checkbox
                  key={key}
                  radio
                  text={text}
                  checked={field === key}
                  style={styles.indented}
                  onChange={() => prefill(null, key)}
                />
              ))
            : null}
        </View>
      ) : null}
      {inputType === 'date' ? (
        <>
          <FieldHeading text="Input Restrictions" />
          <Checkbox
            text="Restrict date range to past 3 days"
            checked={question.restrictDateInputToPast3Days}
            onChange={() => change(({restrictDateInputToPast3Days: now}) => ({restrictDateInputToPast3Days: !now}))}
          />
        </>
      ) : null}
      <InputBox
        header="Google Form Field ID"
        placeholder="1234567890"
        flexibleWidth
        value={String(question.googleFormFieldID ?? '')}
        onChangeText={googleFormFieldID => change({googleFormFieldID})}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  whole: {marginTop: 16, paddingHorizontal: 5},
  indented: {paddingLeft: 24},
})
