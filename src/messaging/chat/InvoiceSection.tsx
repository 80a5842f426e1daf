import {StyleSheet, View} from 'react-native'
import {RefusedError} from '#/core/outcomes'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {useRead} from '#/ui/reading'
import {Skeleton} from '#/ui/Skeleton'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useNavigation} from '#/ui/useNavigation'
import {useOnRefocus} from '#/ui/useOnRefocus'
import {invoiceCard} from './invoiceCard'

/** The invoice that belongs to a message. Renders nothing if the app has no such invoice. */
export function InvoiceSection({invoiceID}: {invoiceID: string}) {
  const navigation = useNavigation()
  const reading = useRead(() => Database.stripeConnectedAccountFetchInvoice(invoiceID), [invoiceID])
  const reload = () => void reading.refetch()
  // The invoice may have been paid or canceled on its own screen.
  useOnRefocus(() => void reading.refetchSilently())

  if (reading.isLoading) {
    return (
      <View style={styles.card} accessibilityLabel="Loading">
        <Skeleton width="50%" height={18} />
        <Skeleton width="30%" height={24} />
        <Skeleton width="70%" height={14} />
      </View>
    )
  }
  if (reading.failure instanceof RefusedError) return null
  if (reading.failure) {
    return (
      <View style={styles.card}>
        <Text style={styles.detail}>The invoice didn't load.</Text>
        <Button text="Try again" small outline align="left" noMargin onPress={reload} />
      </View>
    )
  }
  const {invoice} = reading.value ?? {}
  if (!invoice) return null

  const {icon, color, heading, amount, isPaid, isPending, details, requiredAction} = invoiceCard(invoice)
  const open = () => {
    navigation.push('paymentsCustomerInvoiceDetails', {
      invoice,
      onPaymentSuccess: reload,
      isPaidInvoice: isPaid,
    })
  }
  return (
    <View>
      <Touchable style={[Style.get('card'), styles.card]} onPress={open}>
        <View style={styles.heading}>
          <Icon set="MaterialCommunityIcons" name={icon} size={24} color={color} />
          <Text style={[styles.state, {color: asTextOnWhite(color)}]}>{heading}</Text>
        </View>
        <Text style={styles.amount}>{amount}</Text>
        {details.map(detail => (
          <Text key={detail} style={styles.detail}>
            {detail}
          </Text>
        ))}
        {requiredAction ? <Text style={[styles.detail, {color: asTextOnWhite(color)}]}>{requiredAction}</Text> : null}
      </Touchable>
      {isPending ? (
        <Touchable style={styles.refresh} accessibilityLabel="Refresh" hitSlop={8} onPress={reload}>
          <Icon set="MaterialCommunityIcons" name="refresh" size={22} color={Glob.get('gray')} />
        </Touchable>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  card: {gap: 6},
  heading: {flexDirection: 'row', alignItems: 'center', gap: 10, marginRight: 40},
  state: {flexShrink: 1, fontSize: 17, fontWeight: 'bold'},
  amount: {fontSize: 26, fontWeight: 'bold', color: palette.textPrimary},
  detail: {fontSize: 14, color: palette.textMuted},
  refresh: {
    position: 'absolute',
    top: 26,
    right: 18,
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
  },
})
