/*
 * Draws one line about who pays for an account and whether a payment method is there. It looks
 * both up in the payers that it is given and loads nothing itself.
 */
import {StyleSheet, View} from 'react-native'
import type {AccountToBill} from '#/core/billing'
import {fullName} from '#/core/names'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'
import type {Payers} from './usePayers'
import {hasMemberWithPaymentMethod} from './waysToPay'

type Props = {
  account: AccountToBill
  payers: Payers
  /** Shown instead of the name if a child's payer isn't known. */
  unknownPayerText?: string
}

/** Says whether the payer has a payment method and, for a child, who the payer is. */
export function PayerLine({account, payers, unknownPayerText = ''}: Props) {
  // This one answer picks the color, the icon and the words, so they always agree.
  const isReady = hasMemberWithPaymentMethod(account, payers)
  const color = asTextOnWhite(isReady ? '#4CAF50' : '#F59E0B')
  return (
    <View style={styles.line}>
      {account.type === 'child' ? (
        <>
          <Icon icon="money" size={14} color={palette.gray} />
          <Text numberOfLines={1} style={styles.name}>
            {fullName(payers[account.userID]?.user) || unknownPayerText}
          </Text>
        </>
      ) : null}
      <Icon set="MaterialIcons" name={isReady ? 'credit-card' : 'credit-card-off'} size={14} color={color} />
      <Text numberOfLines={1} style={[styles.state, {color}]}>
        {isReady ? 'Payment method on file' : 'No payment method yet'}
      </Text>
    </View>
  )
}

/**
 * If space is short, the state gives way three times as much as the name. With both 150 wide and
 * 40 too many, the state loses 30 and the name 10.
 */
const styles = StyleSheet.create({
  line: {flexDirection: 'row', alignItems: 'center', gap: 5},
  name: {flexShrink: 1, marginRight: 6, fontSize: 13, color: palette.cardText},
  state: {flexShrink: 3, fontSize: 13},
})
