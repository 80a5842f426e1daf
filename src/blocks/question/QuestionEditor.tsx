import {useEffect} from 'react'
import {View} from 'react-native'
import type {QuestionBlock} from '#/core/blocks'
import {Inert} from '#/device/Inert'
import type {EditorProps} from '../editing/contract'
import {EditableQuestion} from './EditableQuestion'

/** A question of a form, whose fields are always there. */
export function QuestionEditor({item, edit, state}: EditorProps<QuestionBlock>) {
  // A new block is opened, which this one has no use for: it would lock the others.
  useEffect(() => {
    if (state === 'open') edit.close()
  }, [state, edit])

  return (
    <View style={{marginHorizontal: 20}}>
      <Inert isInert={state === 'locked'}>
        <EditableQuestion isInForm question={item} change={edit.change} />
      </Inert>
    </View>
  )
}
