import {type ComponentRef, useEffect, useRef} from 'react'
import {type TextInput as Field, Keyboard, StyleSheet, View} from 'react-native'
import type {TextBlock} from '#/core/blocks'
import {Inert} from '#/device/Inert'
import {inlineEditProps, keepFocusProps, listenToKeyboard} from '#/device/keyboard'
import {headingColorOnWhite} from '#/ui/appColors'
import {DoneButton} from '#/ui/DoneButton'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {TextInput} from '#/ui/TextInput'
import {ToolRow} from '#/ui/ToolRow'
import {Touchable} from '#/ui/Touchable'
import type {EditActions, EditorProps} from '../editing/editorProps'
import {TextView, useTextStyle} from './TextView'
import {textTools} from './textTools'
import {useBullets} from './useBullets'

type Props = EditorProps<TextBlock> & {
  /** If true, the text can be changed to a heading, and back. */
  allowChangeType?: boolean
}

/** A text that is edited in place. */
export function TextEditor({item, edit, state, allowChangeType = true}: Props) {
  const isOpen = state === 'open'
  const textStyle = useTextStyle(item)
  const valueProps = useBullets(item, isOpen, text => edit.change({text}))

  const field = useRef<ComponentRef<typeof Field>>(null)
  useEffect(() => {
    if (!isOpen) return
    // Focuses a text that was just added. After a tap, the field already has the focus.
    field.current?.focus()
    edit.showTools(toolsOf(edit, allowChangeType))
    const unsubscribe = listenToKeyboard(height => {
      if (height === null) edit.close()
    })
    return () => {
      unsubscribe()
      edit.showTools([])
    }
  }, [isOpen, edit, allowChangeType])

  /**
   * Height of the text with its placeholders, like "{{member.firstName}}". While another block is being edited, this
   * text shows the values of the placeholders, which may be shorter. The text keeps this height, so that the blocks
   * below don't move.
   */
  const rawLayout = useRef({height: 0}).current
  if (state === 'locked') {
    return (
      <View style={{minHeight: rawLayout.height}}>
        <Inert isInert>
          <TextView item={item} />
        </Inert>
      </View>
    )
  }
  return (
    <View
      onLayout={({nativeEvent}) => {
        if (!isOpen) rawLayout.height = nativeEvent.layout.height
      }}
    >
      <TextInput
        ref={field}
        multiline
        scrollEnabled={false}
        accessibilityLabel={item.type === 'text' ? 'Text' : 'Heading'}
        placeholder={item.placeholder ?? 'Type here...'}
        {...valueProps}
        {...inlineEditProps(edit)}
        // An open text is on a white card, where its own colour may be invisible.
        style={[styles.field, textStyle, isOpen && item.type === 'text' && {color: 'black'}]}
      />
      {isOpen && item.bulletPoints ? (
        <View style={styles.mark}>
          <Icon set="MaterialCommunityIcons" name="format-list-bulleted" size={18} color="#ccc" />
        </View>
      ) : null}
      {isOpen ? (
        <View style={styles.bar} role="toolbar" {...keepFocusProps}>
          <ToolRow showsHorizontalScrollIndicator={false}>{toolsOf(edit, allowChangeType)}</ToolRow>
          <DoneButton
            label="Done with this text"
            onPress={() => {
              Keyboard.dismiss()
              edit.close()
            }}
          />
        </View>
      ) : null}
    </View>
  )
}

const toolsOf = ({change}: EditActions<TextBlock>, allowChangeType: boolean) =>
  textTools
    .filter(({changesType}) => allowChangeType || !changesType)
    .map(tool => (
      <Touchable key={tool.name} accessibilityLabel={tool.name} style={styles.tool} onPress={() => change(tool.change)}>
        {tool.icon ? (
          <Icon
            set="MaterialCommunityIcons"
            name={tool.icon}
            size={22}
            color={tool.name === 'Heading' ? headingColorOnWhite() : palette.textBody}
          />
        ) : (
          <Text style={styles.letter}>{tool.text}</Text>
        )}
      </Touchable>
    ))

const styles = StyleSheet.create({
  field: {width: '100%', padding: 0},
  mark: {position: 'absolute', top: 0, right: 0, pointerEvents: 'none'},
  bar: {flexDirection: 'row', alignItems: 'center'},
  tool: {height: 40, alignItems: 'center', justifyContent: 'center'},
  letter: {fontSize: 18, color: palette.textBody},
})
