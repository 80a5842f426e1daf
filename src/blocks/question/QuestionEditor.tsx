import {View} from 'react-native'
import type {QuestionBlock} from '#/core/blocks'
import {Inert} from '#/device/Inert'
import type {EditorProps} from '../editing/editorProps'
import {EditableQuestion} from './EditableQuestion'

/** Edits a question of a form. The input fields are visible even while the block is closed. */
export const QuestionEditor = ({item, edit, state}: EditorProps<QuestionBlock>) => (
  <View style={{marginHorizontal: 20}}>
    <Inert isInert={state === 'locked'}>
      <EditableQuestion isInForm question={item} onChange={edit.change} />
    </Inert>
  </View>
)
