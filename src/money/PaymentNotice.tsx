/*
 * Draws an icon beside a title, lines of text and optional actions, all in a bordered box. The
 * tone decides the colors and how screen readers treat the box.
 */
import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'

/**
 * `color` is for the icon and the words; the other two entries style the box. A tone added here is
 * accepted by the `tone` prop at once.
 */
const tones = {
  red: {color: palette.red, borderColor: '#DC2626', backgroundColor: '#FDECEC'},
  amber: {color: '#B45309', borderColor: '#F59E0B', backgroundColor: '#FEF5E7'},
  green: {color: '#276749', borderColor: '#9AE6B4', backgroundColor: '#F0FFF4'},
}

type Props = {
  tone: keyof typeof tones
  /** Name of a material icon. */
  icon?: string
  title?: string
  /**
   * Each line is its own React key, so the lines of one notice must differ from each other.
   */
  lines?: string[]
  /** Actions, shown below the text. */
  children?: ReactNode
}

/** A highlighted message about a payment. */
export function PaymentNotice({tone, icon = 'error-outline', title, lines = [], children}: Props) {
  const {color, ...box} = tones[tone]
  // Red is an alert, which screen readers announce right away; the other tones are a status, which
  // waits its turn.
  return (
    <View role={tone === 'red' ? 'alert' : 'status'} style={[styles.box, box]}>
      <Icon set="MaterialIcons" name={icon} size={22} color={color} />
      <View style={styles.words}>
        {title ? <Text style={[styles.title, {color}]}>{title}</Text> : null}
        {lines.map(line => (
          <Text key={line} style={[styles.text, {color}]}>
            {line}
          </Text>
        ))}
        {children}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  box: {flexDirection: 'row', gap: 10, marginTop: 4, marginBottom: 10, padding: 12, borderWidth: 1, borderRadius: 12},
  words: {flex: 1, gap: 4},
  title: {fontSize: 15, lineHeight: 22, fontWeight: 'bold'},
  text: {fontSize: 14, lineHeight: 21},
})
