/*
 * Lists an invoice's lines in the order that `getOrderedInvoiceItems` gives them. For each line,
 * the caller's `explain` returns a text or nothing, so the same list can word its explanations for
 * different readers. `Line` then decides whether the row can be pressed.
 */
import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {getOrderedInvoiceItems} from '#/core/invoiceLines'
import type {Invoice, InvoiceLine} from '#/core/paymentRecords'
import {formatCents} from '#/money/amounts'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {DetailCard} from '../details/DetailCard'
import type {Explain} from './explanations'

/** The lines of an invoice. Fees and discounts expand to an explanation. */
export const InvoiceLines = ({invoice, explain}: {invoice: Invoice; explain: Explain}) => (
  <DetailCard title="Line Items">
    {getOrderedInvoiceItems(invoice.lines?.data).map((line, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: only the last line, a discount for bank payments, comes and goes.
      <Line key={index} line={line} explanation={explain(line)} />
    ))}
  </DetailCard>
)

function Line({line: {description, amount}, explanation}: {line: InvoiceLine; explanation?: string}) {
  // Each line keeps its own state, so several explanations can be open at once.
  const [isOpen, setIsOpen] = useState(false)
  // Built once, then used bare or inside the button. The icon is nested in the text, so it follows
  // the last word when a description wraps.
  const row = (
    <View style={styles.row}>
      <Text style={styles.description}>
        {description}
        {explanation ? '  ' : null}
        {explanation ? <Icon set="MaterialIcons" name="info-outline" size={16} color={palette.cardTextMuted} /> : null}
      </Text>
      <Text style={[styles.amount, amount < 0 && styles.discount]}>{formatCents(amount)}</Text>
    </View>
  )
  // Only lines with an explanation become buttons, so screen readers don't announce an action on
  // the others.
  return (
    <View style={styles.line}>
      {explanation ? (
        <Touchable aria-expanded={isOpen} onPress={() => setIsOpen(!isOpen)}>
          {row}
        </Touchable>
      ) : (
        row
      )}
      {isOpen ? <Text style={styles.explanation}>{explanation}</Text> : null}
    </View>
  )
}

/**
 * Negative amounts, such as -500 for a discount of $5, use the `discount` style on top of
 * `amount`. The explanation needs `overflow: 'hidden'` for its rounded corners on iOS.
 */
const styles = StyleSheet.create({
  line: {borderTopWidth: 1, borderTopColor: palette.borderLight},
  row: {flexDirection: 'row', justifyContent: 'space-between', alignItems: 'baseline', gap: 16, paddingVertical: 12},
  description: {flex: 1, fontSize: 15, color: palette.cardTitle},
  amount: {fontSize: 15, fontWeight: '500', color: palette.cardTitle},
  discount: {fontWeight: 'bold', color: asTextOnWhite(palette.green)},
  explanation: {
    marginBottom: 12,
    padding: 12,
    borderRadius: 10,
    overflow: 'hidden',
    backgroundColor: palette.paleBackground,
    fontSize: 14,
    lineHeight: 20,
    color: palette.cardText,
  },
})
