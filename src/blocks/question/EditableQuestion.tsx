import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {QuestionBlock} from '#/core/blocks'
import {icons} from '#/core/icons'
import {Dropdown} from '#/ui/Dropdown'
import {InputBox} from '#/ui/InputBox'
import {Icon} from '#/ui/icons/Icon'
import {Touchable} from '#/ui/Touchable'
import type {Edit} from '../editing/contract'
import {AdvancedOptions} from './AdvancedOptions'
import {DropdownOptions} from './DropdownOptions'
import {Pill} from './Pill'
import {becomes, questionTypes} from './questionTypes'

type Props = {
  question: QuestionBlock
  change: Edit<QuestionBlock>['change']
  /** Adds a delete button. In a form, the block's own menu deletes the question. */
  remove?: () => void
  /** Offers the advanced options, such as prefilled answers. */
  isInForm?: boolean
}

/** Edits a question of a form or of a product. */
export function EditableQuestion({question, change, remove, isInForm}: Props) {
  const [isChoosingType, setIsChoosingType] = useState(false)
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
          onChangeText={text => change({question: text})}
        />
        {remove ? (
          <Touchable accessibilityLabel="Delete this question" hitSlop={8} onPress={remove}>
            <Icon icon={icons['trash-can-outline']} size={24} color="gray" />
          </Touchable>
        ) : null}
      </View>

      {isChoosingType ? (
        <Dropdown
          startOpen
          flexibleWidth
          placeholder="Type of answer"
          items={questionTypes}
          value={inputType}
          onSelect={chosen => change(becomes(chosen))}
          onCollapse={() => setIsChoosingType(false)}
        />
      ) : (
        <View style={styles.pills}>
          <Pill text={type?.text ?? 'Custom'} icon={type?.icon} onPress={() => setIsChoosingType(true)} />
          <Pill
            text={isRequired ? 'Required' : 'Optional'}
            icon={isRequired ? icons.asterisk : undefined}
            iconSize={12}
            onPress={() => change(now => ({isRequired: !now.isRequired}))}
          />
        </View>
      )}
      {inputType === 'dropdown' && !isChoosingType ? (
        <DropdownOptions
          options={question.dropdownOptions}
          change={next => change(({dropdownOptions = []}) => ({dropdownOptions: next(dropdownOptions)}))}
        />
      ) : null}

      {isInForm && isAdvanced ? <AdvancedOptions question={question} change={change} /> : null}
      {isInForm ? (
        <Pill
          transparent
          text={isAdvanced ? 'Hide Advanced Options' : 'Show Advanced Options'}
          icon={isAdvanced ? icons['chevron-up'] : icons['chevron-down']}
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
