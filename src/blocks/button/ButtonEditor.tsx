/*
 * Shows the button itself as the switch for its settings, with the settings below it while it is
 * open. Whether it is open and what the block contains belong to the parent, which is told through
 * `edit`. Local state only remembers whether the title was typed and whether the warning about a
 * missing target must wait.
 */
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
import type {EditorProps} from '../editing/editorProps'
import {availableActions, helpTextOf} from './availableActions'
import {ButtonDesign} from './ButtonDesign'
import {buttonTypeOfBlock, designOf} from './ButtonView'
import {buttonTargets} from './buttonTargets'
import {TargetDropdown} from './TargetDropdown'
import {TargetFields} from './TargetFields'

/** A button block that opens its settings when it is pressed. */
export function ButtonEditor({item, edit, state}: EditorProps<ButtonBlock>) {
  const isOpen = state === 'open'
  // Null for sharing the app, which therefore never shows the warning.
  const targetField = buttonTargets[item.type]
  // Read from the item only on mount. A title filled in by selecting a screen doesn't count as the
  // user's own, so another screen can still replace it. Typing in the title field does count, even
  // if the field is emptied.
  const [hasOwnTitle, setHasOwnTitle] = useState(Boolean(item.title))

  // Buttons without a target show a warning. New buttons, and buttons whose action was just changed, show it only after
  // the user has closed the settings.
  const [isWarningSuppressed, setIsWarningSuppressed] = useState(isOpen)
  // Set during rendering, so React renders again with the warning before it shows the outdated
  // result. The condition is false by then, which prevents a loop.
  if (isWarningSuppressed && !isOpen) setIsWarningSuppressed(false)

  const toggle = () => {
    haptics.selection()
    if (isOpen) edit.close()
    else edit.open()
  }
  return (
    <View>
      <Button
        {...designOf(item)}
        text={item.title ?? ''}
        accessibilityLabel={item.title || 'Button without a title'}
        type={buttonTypeOfBlock[item.type]}
        disabled={state === 'locked'}
        showError={!isWarningSuppressed && targetField !== null && !item[targetField.name] && !item.mediaToUpload}
        errorMessage={targetField?.missingText}
        onPress={toggle}
      />
      {isOpen ? (
        <View style={styles.settings}>
          <Dropdown
            header="Action"
            items={availableActions(Rex.getConfig())}
            value={item.type}
            onSelect={type => {
              // The new action may use a field that is still empty, and the user needs a chance to
              // fill it before the warning appears. Only `type` changes, so the values of other
              // fields stay in the block.
              setIsWarningSuppressed(true)
              edit.change({type})
            }}
          />
          <HelpText text={helpTextOf(item.type)} />
          <ButtonDesign item={item} edit={edit} />
          <TargetDropdown key={item.type} item={item} edit={edit} setsTitle={!hasOwnTitle} />
          <InputBox
            header="Title"
            value={item.title}
            onChangeText={title => {
              setHasOwnTitle(true)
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
