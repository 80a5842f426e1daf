import {StyleSheet, View} from 'react-native'
import type {QuestionBlock} from '#/core/blocks'
import {Checkbox} from '#/ui/Checkbox'
import {FieldHeading} from '#/ui/FieldHeading'
import {InputBox} from '#/ui/InputBox'
import type {EditActions} from '../editing/editorProps'

type Props = {question: QuestionBlock; onChange: EditActions<QuestionBlock>['change']}

const memberFields = [
  {key: 'fullName', text: 'Whole name'},
  {key: 'firstName', text: 'First name'},
  {key: 'lastName', text: 'Last name'},
  {key: 'email', text: 'Email address'},
  {key: 'phoneNumber', text: 'Phone number'},
] as const

/** Further options for a question in a form: prefilled answers, limits for dates, and a linked Google Form. */
export function AdvancedOptions({question, onChange}: Props) {
  const {inputType = '', prefillWithSavedFormAnswers: isSavedAnswerUsed, prefillWithUserField: memberField} = question
  const prefill = (
    prefillWithSavedFormAnswers: true | null,
    prefillWithUserField: QuestionBlock['prefillWithUserField'],
  ) => onChange({prefillWithSavedFormAnswers, prefillWithUserField})

  return (
    <View style={styles.whole}>
      {['text', 'number', 'dropdown'].includes(inputType) ? (
        <View role="radiogroup" accessibilityLabel="Pre-fill Options">
          <FieldHeading text="Pre-fill Options" />
          <Checkbox
            radio
            text="Don't pre-fill the answer"
            checked={!isSavedAnswerUsed && !memberField}
            onChange={() => prefill(null, null)}
          />
          <Checkbox
            radio
            text="Pre-fill with user's previous answer"
            checked={Boolean(isSavedAnswerUsed)}
            onChange={() => prefill(true, null)}
          />
          {inputType === 'text' ? (
            <Checkbox
              radio
              text={memberField ? "Pre-fill with the user's..." : 'Pre-fill with specific user info'}
              checked={Boolean(memberField)}
              onChange={() => prefill(null, 'firstName')}
            />
          ) : null}
          {inputType === 'text' && memberField
            ? memberFields.map(({key, text}) => (
                <Checkbox
                  key={key}
                  radio
                  text={text}
                  checked={memberField === key}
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
            onChange={() =>
              onChange(({restrictDateInputToPast3Days: previous}) => ({restrictDateInputToPast3Days: !previous}))
            }
          />
        </>
      ) : null}
      <InputBox
        header="Google Form Field ID"
        placeholder="1234567890"
        flexibleWidth
        value={String(question.googleFormFieldID ?? '')}
        onChangeText={googleFormFieldID => onChange({googleFormFieldID})}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  whole: {marginTop: 16, paddingHorizontal: 5},
  indented: {paddingLeft: 24},
})
