/*
 * Tells the payer of a cash or check invoice whom to pay, or that the money has arrived.
 * `cashState` decides both whether the card appears and which of two sets of texts it shows.
 * `Note` renders the line below the main text.
 */
import {StyleSheet, View} from 'react-native'
import {Rex} from '#/services/Rex'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {TitledCard} from '#/ui/TitledCard'
import {cashState, type PayerInvoice} from './payerInvoice'

/** Explains that the invoice is paid by cash or check, outside the app. Hidden on other invoices. */
export function CashNotice({view}: {view: PayerInvoice}) {
  const state = cashState(view)
  // Without a state there is no card. Any state other than 'paid' is worded as still to be paid.
  if (!state) return null
  // A missing config or nickname becomes an empty string, so the sentences never contain the word
  // "undefined".
  const nickname = Rex.getConfig()?.names?.nickname ?? ''
  const isPaid = state === 'paid'
  return (
    <TitledCard
      title={isPaid ? 'Paid by cash/check' : 'Pay by cash/check'}
      icon={<Icon set="MaterialIcons" name="account-balance-wallet" size={22} color={palette.cardTextMuted} />}
    >
      <Text style={styles.text}>
        {isPaid
          ? `This invoice was paid directly to ${nickname} with cash/check.`
          : `This invoice should be paid directly to ${nickname}, rather than through this app.`}
      </Text>
      <Note
        text={
          isPaid
            ? `${nickname} has confirmed receipt of your cash/check payment.`
            : `${nickname} will mark this invoice as paid once they receive your payment.`
        }
      />
    </TitledCard>
  )
}

const Note = ({text}: {text: string}) => (
  <View style={styles.note}>
    <Icon set="MaterialIcons" name="info-outline" size={18} color={palette.cardTextMuted} />
    <Text style={styles.noteText}>{text}</Text>
  </View>
)

/**
 * `flex: 1` on the note's text makes long sentences wrap beside the icon.
 */
const styles = StyleSheet.create({
  text: {fontSize: 15, lineHeight: 21, color: palette.cardTitle},
  note: {flexDirection: 'row', gap: 10, padding: 12, borderRadius: 10, backgroundColor: palette.paleBackground},
  noteText: {flex: 1, fontSize: 14, lineHeight: 20, color: palette.cardText},
})
