import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {reasonOf} from '#/core/outcomes'
import type {Customer} from '#/core/paymentRecords'
import type {Routes, ScreenProps} from '#/core/routes'
import {useOnNextForeground} from '#/device/useOnNextForeground'
import {actionColor} from '#/money/actionColor'
import {formatCents} from '#/money/amounts'
import {dayOf} from '#/money/dates'
import {autoPaymentNote} from '#/money/entries'
import {fetchOwnCustomer} from '#/money/ownCustomer'
import {PaymentNotice} from '#/money/PaymentNotice'
import {isPaid, refusalOf} from '#/money/states'
import {ChildInformation} from '#/people/ChildInformation'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {Confetti} from '#/ui/Confetti'
import {Icon} from '#/ui/icons/Icon'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {palette} from '#/ui/palette'
import {useRead} from '#/ui/reading'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {CardTitle} from '#/ui/TitledCard'
import {Touchable} from '#/ui/Touchable'
import {useBusy} from '#/ui/useBusy'
import {useScreenView} from '#/ui/useScreenView'
import {openCustomerPortal} from '../customerPortal'
import {DetailAction} from '../details/DetailAction'
import {DetailCard} from '../details/DetailCard'
import {DetailRow} from '../details/DetailRow'
import {DetailScreen} from '../details/DetailScreen'
import {CashNotice} from './CashNotice'
import {explainToPayer} from './explanations'
import {InvoiceDiscounts} from './InvoiceDiscounts'
import {InvoiceLines} from './InvoiceLines'
import {PayNow} from './PayNow'
import {
  amountOf,
  canPay,
  isPastDue,
  isSettled,
  type PayerInvoice,
  payerStatusLabel,
  savingsOf,
  settledText,
} from './payerInvoice'
import {usePayment} from './usePayment'

/** An invoice as its payer sees it, with a button to pay it. */
export function PaymentsCustomerInvoiceDetails({route}: ScreenProps<'paymentsCustomerInvoiceDetails'>) {
  useScreenView('paymentsCustomerInvoiceDetails')
  const params = route?.params
  if (params?.invoice) return <InvoiceDetails {...params} />
  return <DetailScreen title="Invoice Details">{null}</DetailScreen>
}

function InvoiceDetails({
  customerProfile,
  onPaymentSuccess,
  isPaidInvoice,
  ...params
}: Routes['paymentsCustomerInvoiceDetails']) {
  const payment = usePayment(params.invoice, onPaymentSuccess)
  const accent = actionColor()
  const {invoice} = payment
  // `isPaidInvoice` means that the invoice was already paid when this screen was opened.
  const view = {invoice, isPaidInvoice}
  const savings = savingsOf(view)

  return (
    <DetailScreen
      title="Invoice Details"
      footer={
        payment.isCelebrating ? (
          <Confetti
            count={150}
            origin={{x: Glob.get('dimensions').width / 2, y: 0}}
            colors={[palette.green, accent, palette.blue, palette.orange]}
          />
        ) : null
      }
    >
      {isPastDue(view) ? (
        <PaymentNotice
          tone="red"
          icon="warning"
          title="Invoice Overdue"
          lines={[`This invoice was due on ${dayOf(invoice.due_date)}`]}
        />
      ) : null}
      <Summary view={view} />
      <ChildInformation childID={invoice.metadata?.wfChildID} isPayer />
      <InvoiceDiscounts invoice={invoice} color={accent}>
        {savings > 0 ? (
          <Text style={styles.saved}>{`You saved ${formatCents(savings)} with applied discounts`}</Text>
        ) : null}
      </InvoiceDiscounts>
      <InvoiceLines invoice={invoice} explain={explainToPayer} />
      <CashNotice view={view} />
      <Actions view={view} customerProfile={customerProfile} payment={payment} />
    </DetailScreen>
  )
}

function Summary({view}: {view: PayerInvoice}) {
  const {invoice, isPaidInvoice} = view
  const {created, due_date, status_transitions, number} = invoice
  const {word, color} = payerStatusLabel(view)
  const auto = autoPaymentNote(invoice, dayOf)
  return (
    <DetailCard title="Invoice Summary">
      <DetailRow label="Status" value={word} color={color} />
      <DetailRow label="Amount" value={formatCents(amountOf(view))} />
      <DetailRow label="Created" value={dayOf(created)} />
      {isPaidInvoice ? (
        <>
          <DetailRow label="Payment Date" value={dayOf(status_transitions?.paid_at)} />
          <DetailRow label="Invoice Number" value={number} />
        </>
      ) : due_date ? (
        <DetailRow label="Due Date" value={dayOf(due_date)} color={isPastDue(view) ? '#EF4444' : undefined} />
      ) : isSettled(view) ? null : (
        <DetailRow label="Payment" value={auto.text} color={auto.color ?? palette.blue} />
      )}
    </DetailCard>
  )
}

type ActionsProps = {
  view: PayerInvoice
  customerProfile?: Customer | null
  payment: ReturnType<typeof usePayment>
}

function Actions({view, customerProfile, payment}: ActionsProps) {
  const refusal = refusalOf(view.invoice)
  const settledMessage = settledText(view)
  const profile = useRead(async () => customerProfile ?? fetchOwnCustomer(), [customerProfile])
  const customer = profile.value ?? customerProfile
  const hasMethod = Boolean(customer?.invoice_settings?.default_payment_method)
  const log = (action: string) => Analytics.logEvent(`touch_paymentsCustomerInvoiceDetails_${action}`)

  const reload = async () => {
    // The processor charges automatic invoices as soon as there is a new payment method, so this one may be paid by
    // now.
    const [reloadedCustomer] = await Promise.all([fetchOwnCustomer(), payment.reload()])
    profile.setValue(reloadedCustomer)
  }
  // Errors are ignored: the payer can still press Refresh.
  const reloadOnReturn = useOnNextForeground(() => void reload().catch(() => {}))
  const addMethod = () => {
    log('addPaymentMethod')
    reloadOnReturn()
    return openCustomerPortal({flowType: 'payment_method_update'})
  }
  const manageMethods = () => {
    reloadOnReturn()
    return openCustomerPortal()
  }
  const refreshButton = useBusy(async () => {
    log('refresh')
    try {
      await reload()
    } catch (error) {
      Util.alert("That didn't load", reasonOf(error))
    }
  })
  const download = () => {
    log('downloadPDF')
    if (view.invoice.invoice_pdf) Util.openURL(view.invoice.invoice_pdf)
  }
  return (
    <View style={[Style.get('card'), styles.actions]}>
      {refusal ? <PaymentNotice tone="red" lines={[`The last payment was refused: ${refusal}`]} /> : null}
      {settledMessage ? (
        <PaymentNotice {...(isPaid(view.invoice) ? paidNotice : canceledNotice)} lines={[settledMessage]} />
      ) : null}
      {canPay(view, hasMethod) ? <PayNow payment={payment} /> : null}
      {!customer && profile.failure ? <CardTitle title="Payment Profile" /> : null}
      {customer ? null : <LoadingOrErrorView wait={profile} isInline />}
      {!customer || (hasMethod && !refusal) ? null : (
        <View style={styles.methods}>
          <View style={styles.add}>
            {hasMethod ? (
              <DetailAction text="Manage Payment Profile" icon="edit" onPress={manageMethods} />
            ) : (
              <DetailAction text="Add Payment Method" icon="add" onPress={addMethod} />
            )}
          </View>
          <Touchable
            accessibilityLabel="Refresh"
            aria-busy={refreshButton.isBusy}
            disabled={refreshButton.isBusy}
            style={styles.refresh}
            onPress={refreshButton.run}
          >
            {refreshButton.isBusy ? (
              <ActivityIndicator aria-hidden size="small" color={palette.cardText} />
            ) : (
              <Icon set="MaterialIcons" name="refresh" size={24} color={palette.cardText} />
            )}
          </Touchable>
        </View>
      )}
      <DetailAction text="Download PDF" icon="picture-as-pdf" onPress={download} />
    </View>
  )
}

const paidNotice = {tone: 'green', icon: 'check-circle'} as const
const canceledNotice = {tone: 'amber', icon: 'info-outline'} as const

const styles = StyleSheet.create({
  saved: {
    padding: 12,
    borderRadius: 10,
    overflow: 'hidden',
    backgroundColor: '#E3F9EA',
    fontSize: 14,
    fontWeight: '600',
    textAlign: 'center',
    color: '#166534',
  },
  actions: {paddingTop: 10},
  // On very narrow phones, the text needs the full width, and the refresh button wraps.
  methods: {flexDirection: 'row', flexWrap: 'wrap', columnGap: 10},
  add: {flexGrow: 100, flexBasis: 210},
  refresh: {
    flexGrow: 1,
    width: 50,
    height: 50,
    marginTop: 10,
    borderWidth: 1,
    borderColor: palette.borderStrong,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
  },
})
