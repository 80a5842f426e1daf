/*
 * Chooses one of three layouts by the type of the payment method: a colored card face, a bank
 * account panel, or a plain list for everything else. Each layout receives the whole record and
 * reads the part that belongs to its type, plus the billing details. Those parts may be missing,
 * so every layout has fallbacks and still renders with gaps. Card, account and routing numbers
 * appear only by their last four digits, behind dots.
 */
import {StyleSheet, View} from 'react-native'
import type {PaymentMethod as Method} from '#/core/paymentRecords'
import {capitalize} from '#/core/text'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {cardBrand} from './cardBrands'

type Props = {paymentMethod: Method}

/** Shows a payment method, drawn like a card if it is one. */
export function PaymentMethod({paymentMethod}: Props) {
  // Keys are the values of `type`. The `undefined` in the value type makes the compiler insist on
  // a fallback for types without an entry. A new layout needs an entry here and a component that
  // takes the same props.
  const components: Record<string, typeof Card | undefined> = {card: Card, us_bank_account: BankAccount}
  // A missing type becomes an empty key, which has no entry, so it ends in `OtherMethod` like an
  // unknown type.
  const Component = components[paymentMethod.type ?? ''] ?? OtherMethod
  return (
    <View style={{padding: 10}}>
      <Component paymentMethod={paymentMethod} />
    </View>
  )
}

/**
 * The empty default lets a record without card details render: the number then shows just its
 * dots, and the expiry only the slash.
 */
function Card({paymentMethod: {card = {}, billing_details}}: Props) {
  const {name, color, icon} = cardBrand(card.brand)
  // The brand icon is an image to screen readers, labelled for example "visa card icon", or
  // "Credit card icon" without a brand. The holder uses `||`, so an empty name also becomes
  // UNSPECIFIED. An expiry with month 4 and year 2030 reads 4/2030, without a leading zero.
  return (
    <View style={[styles.face, {backgroundColor: color}]}>
      <View style={styles.ends}>
        <View style={styles.brand}>
          <View role="img" accessibilityLabel={`${card.brand || 'Credit'} card icon`}>
            <Icon icon={icon} size={20} color="white" />
          </View>
          <Text style={styles.brandName}>{name}</Text>
        </View>
        <Text style={styles.funding}>{card.funding?.toUpperCase()}</Text>
      </View>
      <Text style={styles.number}>{`•••• •••• •••• ${card.last4 ?? ''}`}</Text>
      <View style={styles.ends}>
        <View style={{flexShrink: 1}}>
          <Text style={styles.cardLabel}>CARD HOLDER</Text>
          <Text style={styles.cardValue}>{billing_details?.name || 'UNSPECIFIED'}</Text>
        </View>
        <View>
          <Text style={styles.cardLabel}>EXPIRES</Text>
          <Text style={styles.cardValue}>{`${card.exp_month ?? ''}/${card.exp_year ?? ''}`}</Text>
        </View>
      </View>
    </View>
  )
}

/**
 * Expects the details under `us_bank_account`, renamed to `account` here, and falls back to an
 * empty object like `Card` does.
 */
function BankAccount({paymentMethod: {us_bank_account: account = {}, billing_details}}: Props) {
  // `||` also replaces an empty name, so the round sign below always has an initial: B for the
  // fallback.
  const bank = account.bank_name || 'BANK'
  // Trimming removes the space that is left in front when there is no account type, which leaves
  // just "Account". The routing number is cut here, so 123456789 shows as ••••6789, whereas the
  // account number is read from `last4`. The holder's row is left out if there is no name.
  return (
    <View style={styles.panel}>
      <View style={styles.bank}>
        <View style={styles.bankSign}>
          <Text style={styles.bankInitial}>{bank.charAt(0)}</Text>
        </View>
        <View style={{flex: 1}}>
          <Text style={styles.bankName}>{bank}</Text>
          <Text style={styles.accountType}>{`${capitalize(account.account_type ?? '')} Account`.trim()}</Text>
        </View>
      </View>
      <View style={styles.details}>
        <BankDetail label="ACCOUNT" value={`••••••••${account.last4 ?? ''}`} />
        <BankDetail label="ROUTING" value={`••••${account.routing_number?.slice(-4) ?? ''}`} />
        {billing_details?.name ? <BankDetail label="ACCOUNT HOLDER" value={billing_details.name} /> : null}
      </View>
    </View>
  )
}

/**
 * A caption above its value; the bottom margin separates the stacked rows of the panel.
 */
const BankDetail = ({label, value}: {label: string; value: string}) => (
  <View style={{marginBottom: 12}}>
    <Text style={styles.bankLabel}>{label}</Text>
    <Text style={styles.bankValue}>{value}</Text>
  </View>
)

/**
 * Knows nothing specific about the method, so it prints the raw type and the one billing detail
 * that it looks for.
 */
function OtherMethod({paymentMethod: {type, billing_details}}: Props) {
  // Each step may be missing; the row below is left out for an undefined or an empty postal code.
  const postalCode = billing_details?.address?.postal_code
  return (
    <>
      <View style={[styles.ends, {marginBottom: 12}]}>
        <Text style={styles.title}>{`PAYMENT METHOD (${type ?? ''})`}</Text>
        <Text style={styles.badge}>DEFAULT</Text>
      </View>
      {postalCode ? (
        <View style={[styles.ends, {marginTop: 5, paddingVertical: 5}]}>
          <Text style={{fontSize: 14, color: '#6c757d'}}>Postal Code</Text>
          <Text style={{fontSize: 14, fontWeight: '500'}}>{postalCode}</Text>
        </View>
      ) : null}
    </>
  )
}

/**
 * Sets white text off from the card's color, which varies by brand. Spread into the styles of the
 * brand name, the number and the card values.
 */
const strongShadow = {
  textShadowColor: 'rgba(0, 0, 0, 0.3)',
  textShadowOffset: {width: 0, height: 1},
  textShadowRadius: 2,
}

/**
 * One sheet serves all three layouts, and `ends` is used by both `Card` and `OtherMethod`. The
 * fixed height of `face` with `space-between` spreads its three rows from top to bottom.
 * `cardValue` softens the shadow, so its own shadow color and radius must stay after the spread,
 * which would otherwise restore the stronger ones. `panel` hides overflow so that the tinted
 * `bank` strip follows the rounded corners.
 */
const styles = StyleSheet.create({
  ends: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 10},

  face: {
    height: 180,
    maxWidth: 340,
    padding: 16,
    borderRadius: 12,
    justifyContent: 'space-between',
    boxShadow: '0 2px 4px rgba(0, 0, 0, 0.2)',
  },
  brand: {flexDirection: 'row', alignItems: 'center', gap: 8},
  brandName: {color: 'white', fontSize: 18, fontWeight: '700', ...strongShadow},
  funding: {
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderRadius: 4,
    backgroundColor: 'rgba(255, 255, 255, 0.2)',
    color: 'white',
    fontSize: 12,
    fontWeight: '600',
  },
  number: {color: 'white', fontSize: 20, fontWeight: '500', letterSpacing: 2, ...strongShadow},
  cardLabel: {color: 'rgba(255, 255, 255, 0.7)', fontSize: 10, fontWeight: '600'},
  cardValue: {
    color: 'white',
    fontSize: 14,
    fontWeight: '600',
    ...strongShadow,
    textShadowColor: 'rgba(0, 0, 0, 0.2)',
    textShadowRadius: 1,
  },

  panel: {
    borderWidth: 1,
    borderColor: palette.border,
    borderRadius: 12,
    backgroundColor: '#f8f9fa',
    overflow: 'hidden',
  },
  bank: {
    flexDirection: 'row',
    alignItems: 'center',
    padding: 16,
    borderBottomWidth: 1,
    borderBottomColor: '#dbe4f0',
    backgroundColor: '#e9eef6',
  },
  bankSign: {
    width: 40,
    height: 40,
    marginRight: 12,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#3b7de9',
  },
  bankInitial: {color: 'white', fontSize: 20, fontWeight: 'bold'},
  bankName: {fontSize: 16, fontWeight: '600', color: palette.cardTitle},
  accountType: {fontSize: 14, color: palette.cardText},
  details: {padding: 16},
  bankLabel: {marginBottom: 2, fontSize: 12, fontWeight: '600', color: palette.cardTextMuted},
  bankValue: {fontSize: 16, fontWeight: '500', color: palette.cardTitle},

  title: {flexShrink: 1, fontSize: 18, fontWeight: '600', color: '#2c2c2c'},
  badge: {
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: 4,
    backgroundColor: '#23a3ff',
    color: 'white',
    fontSize: 10,
    fontWeight: 'bold',
  },
})
