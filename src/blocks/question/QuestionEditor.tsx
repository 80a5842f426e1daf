import {View} from 'react-native'
import type {QuestionBlock} from '#/core/blocks'
import {Inert} from '#/device/Inert'
import type {EditorProps} from '../editing/editorProps'
import {EditableQuestion} from './EditableQuestion'

/**
 * Edits a question of a form. The input fields are always visible, so this block never opens. While another block is
 * open, the fields are locked.
 */
export const QuestionEditor = ({item, edit, state}: EditorProps<QuestionBlock>) => (
  <View style={{marginHorizontal: 20}}>
    <Inert isInert={state === 'locked'}>
      <EditableQuestion isInForm question={item} onChange={edit.change} />
    </Inert>
  </View>
)
