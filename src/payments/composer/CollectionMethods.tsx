import {StyleSheet, View} from 'react-native'
import {palette} from '#/ui/palette'
import {StatusMessage} from '#/ui/StatusMessage'
import {Text} from '#/ui/Text'
import {NumberField} from './NumberField'
import {OptionCard} from './OptionCard'
import {Section} from './Section'
import type {Composer} from './useComposer'

/** Chooses how the invoice is paid: automatically, or by the customer. */
export function CollectionMethods({composer, canCharge}: {composer: Composer; canCharge: boolean}) {
  const {collectionMethod: method, toBePaidOutOfBand, daysUntilDue} = composer.draft
  return (
    <Section title="Collection Method">
      <View role="radiogroup" aria-label="Collection Method" style={styles.ways}>
        {canCharge ? (
          <OptionCard
            title="Charge Automatically"
            text="Charge customer's payment method immediately"
            icon="credit-card"
            isSelected={method === 'charge_automatically'}
            onPress={() => composer.setCollectionMethod('charge_automatically')}
          />
        ) : null}
        <OptionCard
          title="Send Invoice"
          text="Send invoice for customer to pay later"
          icon="receipt-long"
          isSelected={method === 'send_invoice'}
          onPress={() => composer.setCollectionMethod('send_invoice')}
        />
      </View>
      {method === 'send_invoice' ? (
        <>
          <View style={styles.block}>
            <Text style={styles.label}>Invoice payment method</Text>
            <View role="radiogroup" aria-label="Invoice payment method" style={styles.smallWays}>
              <OptionCard
                title="Within your app (default)"
                text="Invoice paid through Vantilo Payments"
                isSelected={!toBePaidOutOfBand}
                onPress={() => composer.setPaidOutOfBand(false)}
              />
              <OptionCard
                title="By cash/check"
                text="Collect payment outside of your app"
                isSelected={toBePaidOutOfBand}
                onPress={() => composer.setPaidOutOfBand(true)}
              />
            </View>
            {toBePaidOutOfBand ? (
              <StatusMessage
                type="info"
                style={styles.note}
                message="This invoice will be marked as to be paid by cash/check. Instead of the customer paying through your app, you'll need to collect payment separately."
              />
            ) : null}
          </View>
          <View style={styles.block}>
            <Text style={styles.label}>Invoice payment due</Text>
            <View style={styles.due}>
              <NumberField
                accessibilityLabel="Days until due"
                style={styles.days}
                placeholder="30"
                keyboardType="numeric"
                value={daysUntilDue}
                onChangeText={composer.setDaysUntilDue}
              />
              <Text style={styles.text}>days after invoice is sent</Text>
            </View>
          </View>
        </>
      ) : null}
    </Section>
  )
}

const styles = StyleSheet.create({
  ways: {gap: 16},
  smallWays: {gap: 8},
  block: {gap: 10, paddingTop: 12, borderTopWidth: 1, borderTopColor: palette.border},
  label: {fontSize: 15, fontWeight: '600', color: palette.cardText},
  note: {width: '100%'},
  due: {flexDirection: 'row', alignItems: 'center', gap: 10},
  days: {
    minWidth: 60,
    width: 60,
    height: 44,
    borderWidth: 1,
    borderColor: palette.borderStrong,
    borderRadius: 8,
    fontSize: 16,
    textAlign: 'center',
    color: palette.cardTitle,
  },
  text: {flexShrink: 1, fontSize: 15, color: palette.cardText},
})
