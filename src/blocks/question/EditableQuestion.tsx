import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {QuestionBlock} from '#/core/blocks'
import {iconIDs} from '#/core/icons'
import {Dropdown} from '#/ui/Dropdown'
import {InputBox} from '#/ui/InputBox'
import {Icon} from '#/ui/icons/Icon'
import {Touchable} from '#/ui/Touchable'
import type {EditActions} from '../editing/editorProps'
import {AdvancedOptions} from './AdvancedOptions'
import {DropdownOptions} from './DropdownOptions'
import {Pill} from './Pill'
import {changeTypeTo, questionTypes} from './questionTypes'

type Props = {
  question: QuestionBlock
  onChange: EditActions<QuestionBlock>['change']
  /** Adds a delete button. Not needed in a form, where the block's menu deletes the question. */
  onRemove?: () => void
  /** If true, offers the advanced options, such as prefilled answers. */
  isInForm?: boolean
}

/** Edits a question of a form or of a product. */
export function EditableQuestion({question, onChange, onRemove, isInForm}: Props) {
  const [isTypeMenuOpen, setIsTypeMenuOpen] = useState(false)
  const [isAdvanced, setIsAdvanced] = useState(false)
  const {inputType, isRequired} = question
  const type = inputType ? questionTypes.find(({value}) => value === inputType) : {text: 'Set Type', icon: undefined}

  return (
    <View style={styles.card}>
      <View style={styles.row}>
        <InputBox
          value={question.question}
          placeholder="Enter question to ask"
          flexibleWidth
          style={styles.field}
          textInputStyle={{marginTop: 0}}
          onChangeText={text => onChange({question: text})}
        />
        {onRemove ? (
          <Touchable accessibilityLabel="Delete this question" hitSlop={8} onPress={onRemove}>
            <Icon icon={iconIDs['trash-can-outline']} size={24} color="gray" />
          </Touchable>
        ) : null}
      </View>

      {isTypeMenuOpen ? (
        <Dropdown
          startOpen
          flexibleWidth
          placeholder="Type of answer"
          items={questionTypes}
          value={inputType}
          onSelect={selectedType => onChange(changeTypeTo(selectedType))}
          onCollapse={() => setIsTypeMenuOpen(false)}
        />
      ) : (
        <View style={styles.pills}>
          <Pill text={type?.text ?? 'Custom'} icon={type?.icon} onPress={() => setIsTypeMenuOpen(true)} />
          <Pill
            text={isRequired ? 'Required' : 'Optional'}
            icon={isRequired ? iconIDs.asterisk : undefined}
            iconSize={12}
            onPress={() => onChange(previous => ({isRequired: !previous.isRequired}))}
          />
        </View>
      )}
      {inputType === 'dropdown' && !isTypeMenuOpen ? (
        <DropdownOptions
          options={question.dropdownOptions}
          onChange={update => onChange(({dropdownOptions = []}) => ({dropdownOptions: update(dropdownOptions)}))}
        />
      ) : null}

      {isInForm && isAdvanced ? <AdvancedOptions question={question} onChange={onChange} /> : null}
      {isInForm ? (
        <Pill
          transparent
          text={isAdvanced ? 'Hide Advanced Options' : 'Show Advanced Options'}
          icon={isAdvanced ? iconIDs['chevron-up'] : iconIDs['chevron-down']}
          onPress={() => setIsAdvanced(!isAdvanced)}
        />
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  card: {marginVertical: 10, padding: 10, borderRadius: 12, backgroundColor: '#f0f0f0'},
  row: {flexDirection: 'row', alignItems: 'center', gap: 10},
  field: {flex: 1, marginTop: 0},
  pills: {flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 10},
})
