import {StyleSheet} from 'react-native'
import type {DynamicFormQuestion} from '#/core/dynamicForms'
import {Glob} from '#/services/Glob'
import {Dropdown} from '#/ui/Dropdown'
import {InputBox} from '#/ui/InputBox'
import {Text} from '#/ui/Text'
import type {DynamicAnswer} from './dynamicAnswers'
import {LimitedPlacesQuestion} from './LimitedPlacesQuestion'

type Props = {
  /** Name of the form. */
  navName: string
  question: DynamicFormQuestion
  value: DynamicAnswer
  onAnswer: (value: string) => void
}

export function DynamicQuestion({navName, question, value, onAnswer}: Props) {
  const {text, description, hidden, multiline, options, allowOther} = question
  if (hidden) return null
  if (!options) {
    return (
      <InputBox
        header={text}
        description={description}
        flexibleWidth
        multiline={multiline}
        minHeight={multiline ? 90 : undefined}
        value={value}
        onChangeText={onAnswer}
      />
    )
  }
  const dropdownProps = {
    header: text,
    description: description ? <Text style={styles.note}>{description}</Text> : undefined,
    flexibleWidth: true,
    allowOther,
    value: value ?? '',
    onSelect: onAnswer,
  }
  // If `options` isn't an array, it names a list in the database. Its choices can have a limited number of places.
  return Array.isArray(options) ? (
    <Dropdown {...dropdownProps} items={options.map(option => ({value: option, text: option}))} />
  ) : (
    <LimitedPlacesQuestion {...dropdownProps} navName={navName} places={options} />
  )
}

const styles = StyleSheet.create({note: {fontSize: 12, color: Glob.get('gray')}})
