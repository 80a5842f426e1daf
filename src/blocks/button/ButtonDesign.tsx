/*
 * Shows a single button until it is pressed, then the groups of design options. The current
 * selection is derived from the block on every render, and each tap sends a partial block to
 * `edit.change`, so the block itself stays the only record of the design. Size and alignment are
 * left out for link-style buttons.
 */
import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {ButtonBlock} from '#/core/blocks'
import {iconIDs} from '#/core/icons'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {Checkbox} from '#/ui/Checkbox'
import {FieldHeading} from '#/ui/FieldHeading'
import {HelpText} from '#/ui/HelpText'
import {InputBox} from '#/ui/InputBox'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import type {EditActions} from '../editing/editorProps'

/** The design options of a button, hidden until the user asks for them. */
export function ButtonDesign({item, edit}: {item: ButtonBlock; edit: EditActions<ButtonBlock>}) {
  // Nothing sets this back to false. The options collapse again only when the component is
  // unmounted, as happens when the button's settings are closed.
  const [isOpen, setIsOpen] = useState(false)
  // A block without `align` counts as centred, so “Center” is ticked for it.
  const {outline, isLinkStyle, small, align = 'center', color} = item

  return (
    <View style={styles.section}>
      <FieldHeading text="Design" />
      {isOpen ? (
        <>
          <Choices
            title="Style"
            choices={[
              ['Filled', !(outline || isLinkStyle), {outline: undefined, isLinkStyle: undefined}],
              ['Outlined', Boolean(outline && !isLinkStyle), {outline: true, isLinkStyle: undefined}],
              ['Link', Boolean(isLinkStyle), {isLinkStyle: true}],
            ]}
            onSelect={edit.change}
          />
          {isLinkStyle ? (
            <HelpText text="Tip: Buttons styled like links look great when in a list." />
          ) : (
            <>
              <Choices
                title="Size"
                choices={[
                  ['Big', !small, {small: undefined}],
                  ['Small', Boolean(small), {small: true}],
                ]}
                onSelect={edit.change}
              />
              <Choices
                title="Align"
                choices={[
                  ['Left', align === 'left', {align: 'left'}],
                  ['Center', align === 'center', {align: 'center'}],
                  ['Right', align === 'right', {align: 'right'}],
                ]}
                onSelect={edit.change}
              />
            </>
          )}
          <InputBox
            header="Color"
            colorPicker
            value={color ?? Rex.getConfig()?.colors?.button}
            onChangeText={newColor => edit.change({color: newColor})}
          />
        </>
      ) : (
        <Button
          text="Edit design"
          icon={iconIDs['palette-outline']}
          small
          flat
          outline
          color={palette.textSecondary}
          align="left"
          noMargin
          onPress={() => setIsOpen(true)}
        />
      )}
    </View>
  )
}

type ChoicesProps = {
  title: string
  /**
   * `fields` is the change to apply, and an undefined value in it clears that option. “Link”
   * leaves `outline` alone, so a block can have both set. That is why “Outlined” also tests
   * `isLinkStyle`, and why “Filled” clears both. The text doubles as the React key and must be
   * unique within its group.
   */
  choices: [text: string, isSelected: boolean, fields: Partial<ButtonBlock>][]
  onSelect: (fields: Partial<ButtonBlock>) => void
}

/**
 * Keeps no selection of its own: the tick moves once the parent passes a changed item. The value
 * reported by the checkbox is ignored, since the fields already say what to set.
 */
const Choices = ({title, choices, onSelect}: ChoicesProps) => (
  <View role="radiogroup" aria-label={title}>
    <Text style={styles.title}>{title}</Text>
    {choices.map(([text, isSelected, fields]) => (
      <Checkbox key={text} radio text={text} checked={isSelected} onChange={() => onSelect(fields)} />
    ))}
  </View>
)

const styles = StyleSheet.create({
  section: {marginTop: 20},
  title: {marginTop: 10, fontSize: 16, fontWeight: 'bold', color: palette.textSecondary},
})
