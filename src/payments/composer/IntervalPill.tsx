/*
 * Renders a recurring price's billing frequency as a small rounded label in the composer's accent
 * color.
 */
import {StyleSheet} from 'react-native'
import type {Price} from '#/core/paymentRecords'
import {capitalize} from '#/core/text'
import {frequencyText} from '#/money/purchases'
import {blackOrWhiteOn} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {composerAccent} from './accent'

export function IntervalPill({recurring}: {recurring: NonNullable<Price['recurring']>}) {
  // Kept in a variable, so that black or white is picked against the very color behind the text.
  const backgroundColor = composerAccent()
  return (
    <Text style={[styles.pill, {backgroundColor, color: blackOrWhiteOn(backgroundColor)}]}>
      {capitalize(frequencyText(recurring))}
    </Text>
  )
}

/**
 * On iOS, the rounded corners clip the text's background only because overflow is hidden.
 */
const styles = StyleSheet.create({
  pill: {
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 10,
    overflow: 'hidden',
    fontSize: 12,
    fontWeight: '600',
  },
})
