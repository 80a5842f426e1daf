/*
 * Shows what was bought in an order: a product with its quantity and amount, and the buyer's
 * answers to the seller's questions. Both parts leave out what is missing, so they can be given
 * incomplete data.
 */
import {StyleSheet, View} from 'react-native'
import {formatCents} from '#/money/amounts'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import type {answersIn} from '../charge/purchase'

/**
 * `amount` is in cents and is printed as given; it isn't multiplied by `quantity`. The quantity
 * appears only above 1: 2 gives " (Quantity: 2)", while a missing one becomes NaN, which fails the
 * comparison.
 */
type Line = {name?: string; description?: string | null; quantity?: number; amount?: number}

/** A purchased product. */
export const ProductLine = ({name, description, quantity, amount}: Line) => (
  <View style={styles.line}>
    <Text style={styles.name}>
      {name}
      {Number(quantity) > 1 ? ` (Quantity: ${quantity})` : ''}
      <Text style={styles.amount}>{` • ${formatCents(amount)}`}</Text>
    </Text>
    {description ? <Text style={styles.text}>{description}</Text> : null}
  </View>
)

/** The seller's questions with the buyer's answers. */
export const Answers = ({answers}: {answers: ReturnType<typeof answersIn>}) =>
  answers.length > 0 ? (
    <View style={styles.answers}>
      {answers.map(([question, answer]) => (
        <View key={question} style={styles.line}>
          <Text style={styles.question}>{question}</Text>
          <Text style={[styles.text, styles.answer]}>{answer}</Text>
        </View>
      ))}
    </View>
  ) : null

/**
 * A nested text inherits the style of the text around it, so `amount` has to reset the bold weight
 * of `name`.
 */
const styles = StyleSheet.create({
  line: {gap: 2},
  name: {fontSize: 16, lineHeight: 22, fontWeight: '600', color: palette.cardTitle},
  amount: {fontSize: 14, fontWeight: 'normal', color: palette.cardTextMuted},
  text: {fontSize: 15, lineHeight: 21, color: palette.cardTextMuted},
  answers: {gap: 8},
  question: {fontSize: 15, fontWeight: '500', color: palette.cardTitle},
  answer: {paddingLeft: 12},
})
