/*
 * Lists the payments of a subscription behind a toggle that shows their number even while closed.
 * The open state belongs to this component alone, so each list on a screen opens by itself. Each
 * payment shows its day, its amount and, if there is one, a link to its receipt.
 */
import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {formatCents} from '#/money/amounts'
import {dayOf} from '#/money/dates'
import {Util} from '#/services/Util'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {TouchableLink} from '#/ui/TouchableLink'
import {type Payment, secondsOf} from './subscriptionPayments'

/** All payments of a subscription, collapsed at first. Hidden if there are none. */
export function PaymentList({payments}: {payments: Payment[]}) {
  const [isOpen, setIsOpen] = useState(false)
  // Has to stay below `useState`, since React needs the same hooks in each render, even if the
  // list goes from empty to filled.
  if (payments.length === 0) return null
  // The payments are rendered only while open, with `id` as key, so IDs must be distinct within a
  // list. The opening bracket is written as a string because JSX would drop the space at the start
  // of its line, and the bracket would touch the amount.
  return (
    <View style={styles.box}>
      <Touchable aria-expanded={isOpen} style={styles.toggle} hitSlop={8} onPress={() => setIsOpen(!isOpen)}>
        <Text style={styles.toggleText}>{`${isOpen ? 'Hide' : 'Show'} All Payments (${payments.length})`}</Text>
        <Icon set="MaterialIcons" name={isOpen ? 'expand-less' : 'expand-more'} size={20} color={palette.cardText} />
      </Touchable>
      {isOpen
        ? payments.map(({id, date, amount, receiptUrl}) => (
            <Text key={id} style={styles.payment}>
              {`${dayOf(secondsOf(date))} • ${formatCents(amount)}`}
              {receiptUrl ? (
                <>
                  {' ('}
                  <TouchableLink type="button" text="Receipt" onPress={() => Util.openURL(receiptUrl)} />)
                </>
              ) : null}
            </Text>
          ))
        : null}
    </View>
  )
}

const styles = StyleSheet.create({
  box: {gap: 10},
  toggle: {flexDirection: 'row', alignItems: 'center', gap: 2},
  toggleText: {fontSize: 15, fontWeight: '600', color: palette.cardText},
  payment: {fontSize: 15, lineHeight: 21, color: palette.cardText},
})
