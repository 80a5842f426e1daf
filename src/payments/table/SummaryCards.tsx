/*
 * Shows three cards with the money received this month, the open invoices and a forecast of
 * upcoming ones; each opens the matching list. All figures come from `summary`. Until it arrives,
 * the cards get no amount and are filled with zeros or sample values, which `SummaryCard` hides
 * while they hold the space. Amounts are in cents. The component is memoized, so a parent that
 * renders again with the same `summary` and `doneTasks` doesn't redraw the cards.
 */
import dayjs from 'dayjs'
import {memo} from 'react'
import {StyleSheet, View} from 'react-native'
import type {Tasks} from '#/core/records'
import {amountWithSeparators} from '#/money/amounts'
import {Glob} from '#/services/Glob'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {useNavigation} from '#/ui/useNavigation'
import {isNarrow, red} from './layout'
import {SummaryCard} from './SummaryCard'
import type {Summary} from './summary'

/**
 * The position in this list is the number of the card that `hintOf` is called with, so the order
 * must match that of the cards. It is also the order in which the hints appear. The first item of
 * each entry is the task that ends the hint once it is done.
 */
const hints = [
  ['viewAdminPaymentHistory', 'Try tapping on this card to view all payment history.'],
  ['viewAdminOpenInvoices', 'Try tapping on this card to view all open invoices.'],
  ['viewAdminSubscriptions', 'Try tapping on this card to view all subscriptions.'],
] as const

type Props = {
  /** Undefined while loading. */
  summary?: Summary
  /**
   * While this is undefined, no task counts as done, and the first card has the hint.
   */
  doneTasks?: Tasks['done']
}

/**
 * Read once, when the module is loaded. It colors the forecast card and the numbers in its
 * sentence.
 */
const purple = Glob.get('vantiloColor')

/** Totals of received payments, open invoices and upcoming invoices. */
export const SummaryCards = memo(function SummaryCards({summary, doneTasks}: Props) {
  const navigation = useNavigation()
  // One hint at a time, for the first list that the admin hasn't opened yet.
  const nextHint = hints.findIndex(([task]) => !doneTasks?.[task])
  // If only `viewAdminPaymentHistory` is done, `nextHint` is 1 and the hint is on "Open Invoices".
  // Once all are done, `findIndex` gives -1, which matches no card.
  const hintOf = (card: number) => (card === nextHint ? hints[card]?.[1] : undefined)
  const inThisMonth = `in ${dayjs().format('MMMM YYYY')}`
  // The zeros let the bars and legends render before the summary is there. They aren't mistaken
  // for real totals, since each `amount` below checks `summary` itself.
  const {paidThisMonth = 0, paidLastMonth = 0, unpaid = 0, overdue = 0} = summary ?? {}
  // The better month fills its bar, and the other is drawn relative to it: 5,000 this month and
  // 20,000 last month give bars of 25% and 100%.
  const larger = Math.max(paidThisMonth, paidLastMonth)
  // `unpaid` includes the overdue invoices, so the second card subtracts them to get the rest. The
  // two parts of its bar share the width by `flex`: with 12,000 unpaid, of which 3,000 are
  // overdue, they get 3,000 and 9,000, and a quarter of the bar is red. The forecast card never
  // gets `isSlim`, so its amount stays beside the title on narrow screens too.
  return (
    <View style={styles.cards}>
      <SummaryCard
        title="Payments Received"
        subtitle={inThisMonth}
        color={palette.green}
        amount={summary && amountWithSeparators(paidThisMonth)}
        hint={hintOf(0)}
        isSlim={isNarrow}
        onPress={() => navigation.push('paymentHistory')}
      >
        <MonthBar
          share={paidThisMonth / larger}
          color={palette.green}
          text={`${amountWithSeparators(paidThisMonth)} this month`}
        />
        <MonthBar
          share={paidLastMonth / larger}
          color="#D1D5DB"
          text={`${amountWithSeparators(paidLastMonth)} last month`}
        />
      </SummaryCard>
      <SummaryCard
        title="Open Invoices"
        subtitle="all outstanding payments"
        color={red}
        amount={summary && amountWithSeparators(unpaid)}
        hint={hintOf(1)}
        isSlim={isNarrow}
        onPress={() => navigation.push('openInvoices')}
      >
        <View style={styles.bar}>
          <View style={{flex: overdue, backgroundColor: red}} />
          <View style={{flex: unpaid - overdue, backgroundColor: palette.borderStrong}} />
        </View>
        <View style={styles.legend}>
          <Legend color={red} text={`Overdue ${amountWithSeparators(overdue)}`} />
          <Legend color={palette.borderStrong} text={`Unpaid ${amountWithSeparators(unpaid - overdue)}`} />
        </View>
      </SummaryCard>
      <SummaryCard
        title="Upcoming Invoices"
        subtitle={inThisMonth}
        color={purple}
        amount={summary && amountWithSeparators(summary.expected)}
        note={
          <View style={styles.estimate}>
            <Icon set="MaterialCommunityIcons" name="creation" size={13} color="#ECC94B" />
            <Text style={styles.small}>Estimated forecast</Text>
          </View>
        }
        hint={hintOf(2)}
        onPress={() => navigation.push('subscriptions')}
      >
        <Forecast {...(summary ?? sampleForecast)} />
      </SummaryCard>
    </View>
  )
})

/** `share` is NaN if nothing was paid in either month. */
const MonthBar = ({share, color, text}: {share: number; color: string; text: string}) => (
  <View style={styles.month}>
    <View style={styles.bar}>
      <View style={{width: `${100 * (share || 0)}%`, backgroundColor: color, borderRadius: 5}} />
    </View>
    <Text style={styles.small}>{text}</Text>
  </View>
)

/**
 * The dot repeats the color of a part of the bar, to tell which amount belongs to it.
 */
const Legend = ({color, text}: {color: string; text: string}) => (
  <View style={styles.legendEntry}>
    <View style={[styles.dot, {backgroundColor: color}]} />
    <Text style={styles.small}>{text}</Text>
  </View>
)

/**
 * Takes cents and rounds to the nearest dollar, with the separators of the device's locale:
 * 1,234,567 becomes "~$12,346" in US English. The tilde marks the result as approximate.
 */
const wholeDollars = (cents: number) => `~$${Math.round(cents / 100).toLocaleString()}`

/** Rendered invisibly while the real values are loading, to reserve about as much space as they will need. */
const sampleForecast = {subscriptionCount: 1, monthly: 10_000, invoiceCount: 1, expected: 10_000}

/**
 * The props are typed after the sample, so the real summary must offer the same four numbers. The
 * nouns are singular only for a count of 1, and the last total is left out if nothing is expected.
 * `{' '}` is needed because JSX drops the line break before the parenthesis.
 */
const Forecast = ({subscriptionCount, monthly, invoiceCount, expected}: typeof sampleForecast) => (
  <Text style={styles.sentence}>
    You currently have <Text style={styles.number}>{subscriptionCount}</Text> active subscription
    {subscriptionCount === 1 ? '' : 's'} (totaling <Text style={styles.number}>{wholeDollars(monthly)}</Text>/month),
    which are expected to generate <Text style={styles.number}>{invoiceCount}</Text> new invoice
    {invoiceCount === 1 ? '' : 's'} before the end of this month
    {expected > 0 ? (
      <>
        {' '}
        (totaling <Text style={styles.number}>{wholeDollars(expected)}</Text>)
      </>
    ) : null}
    .
  </Text>
)

/**
 * `overflow: 'hidden'` on the bar clips the colored parts to its rounded ends.
 */
const styles = StyleSheet.create({
  cards: {flexDirection: 'row', flexWrap: 'wrap', gap: 12, paddingHorizontal: isNarrow ? 10 : 0},
  bar: {height: 10, flexDirection: 'row', borderRadius: 5, backgroundColor: palette.borderLight, overflow: 'hidden'},
  month: {gap: 3},
  legend: {flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 8},
  legendEntry: {flexDirection: 'row', alignItems: 'center', gap: 5},
  dot: {width: 8, height: 8, borderRadius: 4},
  estimate: {flexDirection: 'row', alignItems: 'center', gap: 4},
  small: {fontSize: 12, color: palette.cardTextMuted},
  sentence: {fontSize: 13, lineHeight: 19, textAlign: 'right', color: palette.cardTextMuted},
  number: {fontWeight: '600', color: purple},
})
