import {useEffect, useEffectEvent, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import ColorPicker, {HueSlider, Panel1, Preview, Swatches} from 'reanimated-color-picker'
import {blackOrWhiteOn, hexOf} from './readable'
import {Text} from './Text'
import {Touchable} from './Touchable'

type Props = {
  initialColor?: string | null
  onUpdateColor: (hex: string) => void
  setShowColorPicker?: (open: boolean) => void
}

const swatches = [
  ...['#000000', '#607D8B', '#795548', '#f44336', '#FF9800', '#FFEB3B', '#8BC34A', '#4CAF50'],
  ...['#ffffff', '#9E9E9E', '#E91E63', '#9C27B0', '#5b59d6', '#2196F3', '#00BCD4', '#009688'],
]

/**
 * The colour picker below a text field. If `initialColor` isn't written as #rrggbb in lower case, `onUpdateColor`
 * immediately gets the colour that the picker starts with, so that the field and the picker show the same colour.
 */
export function CustomColorPicker({initialColor, onUpdateColor, setShowColorPicker = () => {}}: Props) {
  const [startColor] = useState(() => hexOf(initialColor) ?? '#000000')
  // An unchanged colour isn't reported. The picker's code loads on demand, so the user may already be typing into the
  // field, and the report would replace that text.
  const report = useEffectEvent(() => {
    if (startColor !== initialColor) onUpdateColor(startColor)
  })
  useEffect(() => report(), [])
  // Follows changes of `initialColor`, since the user can also type a colour into the field.
  const color = hexOf(initialColor) ?? startColor

  return (
    <View style={styles.panel}>
      <ColorPicker
        value={color}
        onCompleteJS={({hex}) => onUpdateColor(hex)}
        sliderThickness={24}
        thumbSize={28}
        boundedThumb
      >
        <Touchable accessibilityLabel="Done" onPress={() => setShowColorPicker(false)}>
          <Preview hideInitialColor hideText disableOpacityTexture style={styles.preview} />
          <View style={styles.done}>
            <Text style={[styles.doneText, {color: blackOrWhiteOn(color)}]}>Done</Text>
          </View>
        </Touchable>
        <Panel1 style={styles.square} />
        <HueSlider style={styles.hue} />
        <Swatches colors={swatches} style={styles.swatches} swatchStyle={styles.swatch} />
      </ColorPicker>
    </View>
  )
}

const styles = StyleSheet.create({
  panel: {
    width: '95%',
    maxWidth: 450,
    marginTop: 10,
    padding: 10,
    backgroundColor: 'white',
    boxShadow: '0 10px 8px rgba(0, 0, 0, 0.1)',
  },
  preview: {height: 32, borderRadius: 30, boxShadow: '0 1px 3px rgba(0, 0, 0, 0.1)'},
  done: {...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none'},
  doneText: {fontSize: 16, fontWeight: 'bold'},
  square: {marginTop: 10},
  hue: {marginVertical: 10},
  swatches: {justifyContent: 'center', gap: 10},
  swatch: {width: 30, height: 30, marginHorizontal: 0, marginBottom: 0},
})
