import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {HTMLBlock} from '#/core/blocks'
import {haptics} from '#/device/haptics'
import {Button} from '#/ui/Button'
import {InputBox} from '#/ui/InputBox'
import {palette} from '#/ui/palette'
import type {EditorProps} from '../editing/editorProps'
import {HTMLView} from './HTMLView'

/**
 * Edits HTML code. The result is rendered only on request, since incomplete tags would disrupt the layout of the
 * screen.
 */
export function HTMLEditor({item, edit, state}: EditorProps<HTMLBlock>) {
  const [renderedCode, setRenderedCode] = useState(item.code)
  const toggle = () => {
    haptics.selection()
    if (state === 'open') edit.close()
    else edit.open()
  }
  return (
    <View>
      {state === 'open' ? (
        <View style={styles.settings}>
          <InputBox
            header="HTML Code"
            isCode
            multiline
            autoCapitalize="none"
            minHeight={100}
            value={item.code}
            onChangeText={code => edit.change({code})}
          />
          <Button text="Render" small style={styles.render} onPress={() => setRenderedCode(item.code)} />
          <Button text="✓ Done" small color={palette.textSecondary} onPress={toggle} />
        </View>
      ) : (
        <Button text="Edit HTML" small color={palette.textSecondary} disabled={state === 'locked'} onPress={toggle} />
      )}
      <View style={styles.drawing}>
        <HTMLView item={{...item, code: renderedCode}} />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  settings: {width: '90%', alignSelf: 'center'},
  render: {marginTop: 20},
  drawing: {paddingHorizontal: '3%'},
})
