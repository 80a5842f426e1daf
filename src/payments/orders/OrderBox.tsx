/*
 * Lays out the frame that orders and subscription payments share: a head with time and amount, an
 * optional notice of cancellation, then whatever the caller passes as children. Both times go
 * through `secondsOf` before they are formatted, so callers can hand over their values as they
 * have them.
 */
import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import {formatCents} from '#/money/amounts'
import {dayAndTimeOf, dayOf} from '#/money/dates'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {secondsOf} from './subscriptionPayments'

/**
 * A time as text, as a number or absent; `secondsOf` brings it into the form that the date
 * functions take.
 */
type Time = string | number | null

type Props = {
  timestamp?: Time
  /** In cents. */
  amount?: number
  /** Color of the amount. */
  color?: string
  /** Shows an icon for an order or payment of a subscription. */
  isSubscription?: boolean
  /**
   * Any truthy value shows the notice with its date; null, undefined and 0 hide it.
   */
  canceledAt?: Time
  children: ReactNode
}

/** The card of an order or payment, with its date and amount. */
export function OrderBox({timestamp, amount, color = palette.green, isSubscription, canceledAt, children}: Props) {
  // The given color may be too pale for text on a white card. Icon and amount both use the adapted
  // one, so that they match.
  const textColor = asTextOnWhite(color)
  return (
    <View style={[Style.get('card'), styles.card]}>
      <View style={styles.head}>
        <Text style={styles.time}>{dayAndTimeOf(secondsOf(timestamp))}</Text>
        {isSubscription ? <Icon icon={iconIDs.repeat} size={15} color={textColor} /> : null}
        <Text style={[styles.amount, {color: textColor}]}>{formatCents(amount)}</Text>
      </View>
      {canceledAt ? (
        <View style={styles.canceled}>
          <Icon icon={iconIDs.cancel} size={18} color={palette.red} />
          <Text style={styles.canceledText}>{`Subscription canceled on ${dayOf(secondsOf(canceledAt))}`}</Text>
        </View>
      ) : null}
      {children}
    </View>
  )
}

/**
 * `flex: 1` lets the time fill the free width, which pushes the icon and the amount to the right
 * edge.
 */
const styles = StyleSheet.create({
  card: {gap: 12, marginVertical: 8},
  head: {flexDirection: 'row', alignItems: 'center', gap: 6},
  time: {flex: 1, fontSize: 13, color: '#667085'},
  amount: {fontSize: 18, fontWeight: 'bold'},
  canceled: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    padding: 10,
    borderRadius: 10,
    backgroundColor: '#FDECEC',
  },
  canceledText: {flex: 1, fontSize: 14, fontWeight: '600', color: palette.red},
})
