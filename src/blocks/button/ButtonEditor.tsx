import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {ButtonBlock} from '#/core/blocks'
import {haptics} from '#/device/haptics'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {Dropdown} from '#/ui/Dropdown'
import {HelpText} from '#/ui/HelpText'
import {InputBox} from '#/ui/InputBox'
import {palette} from '#/ui/palette'
import type {EditorProps} from '../editing/contract'
import {ButtonDesign} from './ButtonDesign'
import {ownTypes, shapeOf} from './ButtonView'
import {helpFor, offeredActions} from './buttonActionTypes'
import {buttonTargets} from './buttonTargets'
import {TargetChoice} from './TargetChoice'
import {TargetFields} from './TargetFields'

/** A button block that opens its settings when it is pressed. */
export function ButtonEditor({item, edit, state}: EditorProps<ButtonBlock>) {
  const isOpen = state === 'open'
  const needed = buttonTargets[item.type]
  const [isTitleTyped, setIsTitleTyped] = useState(Boolean(item.title))

  // Suppresses the warning about a missing target while the button is new or its action has just been changed.
  const [isSpared, setIsSpared] = useState(isOpen)
  if (isSpared && !isOpen) setIsSpared(false)

  const toggle = () => {
    haptics.selection()
    if (isOpen) edit.close()
    else edit.open()
  }
  return (
    <View>
      <Button
        {...shapeOf(item)}
        text={item.title ?? ''}
        accessibilityLabel={item.title || 'Button without a title'}
        type={ownTypes[item.type]}
        disabled={state === 'locked'}
        showError={!isSpared && needed !== null && !item[needed.field] && !item.mediaToUpload}
        errorMessage={needed?.missing}
        onPress={toggle}
      />
      {isOpen ? (
        <View style={styles.settings}>
          <Dropdown
            header="Action"
            items={offeredActions(Rex.getConfig())}
            value={item.type}
            onSelect={type => {
              setIsSpared(true)
              edit.change({type})
            }}
          />
          <HelpText text={helpFor(item.type)} />
          <ButtonDesign item={item} edit={edit} />
          <TargetChoice key={item.type} item={item} edit={edit} namesButton={!isTitleTyped} />
          <InputBox
            header="Title"
            value={item.title}
            onChangeText={title => {
              setIsTitleTyped(true)
              edit.change({title})
            }}
          />
          <TargetFields item={item} edit={edit} />
          <Button text="✓ Done" small color={palette.textSecondary} style={styles.done} onPress={toggle} />
        </View>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  settings: {width: '88%', alignSelf: 'center'},
  done: {marginTop: 30},
})
