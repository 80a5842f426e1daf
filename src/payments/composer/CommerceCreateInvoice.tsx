import {ActivityIndicator, StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {Inert} from '#/device/Inert'
import {PaymentNotice} from '#/money/PaymentNotice'
import {MissingParamsNotice} from '#/ui/MissingParamsNotice'
import {NavBar} from '#/ui/NavBar'
import {visibleColorOn} from '#/ui/readable'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {StatusMessage} from '#/ui/StatusMessage'
import {Style} from '#/ui/Style'
import {useAskBeforeLeaving} from '#/ui/useAskBeforeLeaving'
import {useCloseScreen} from '#/ui/useCloseScreen'
import {useNavigation} from '#/ui/useNavigation'
import {missedDiscount} from '../fees'
import {mustBePaymentsAdmin} from '../rejectUnlessPaymentsAdmin'
import {AccountBar} from './AccountBar'
import {AddItemSheet} from './AddItemSheet'
import {composerAccent} from './accent'
import {BillingCard} from './BillingCard'
import {CollectionMethods} from './CollectionMethods'
import {CreateButton} from './CreateButton'
import {DiscountSection} from './DiscountSection'
import {DiscountSheet} from './DiscountSheet'
import {draftError} from './draftError'
import {InvoiceSummary} from './InvoiceSummary'
import {ItemList} from './ItemList'
import {intervalsOf, isComplete} from './items'
import {ProcessingList} from './ProcessingList'
import {SubscriptionSettings} from './SubscriptionSettings'
import {billedAmounts, calculateDiscountedTotal} from './totals'
import {useBilling} from './useBilling'
import {useComposer} from './useComposer'
import {useOffers} from './useOffers'
import {usePayers} from './usePayers'
import {useSubmitOrResumeBilling} from './useSubmitOrResumeBilling'
import {hasMemberWithPaymentMethod, hasPaymentMethod, summarizeBankPayers} from './waysToPay'

type Props = ScreenProps<'commerceCreateInvoice'>

/** Composes an invoice, and creates it for one account or for several. */
export function CommerceCreateInvoice(props: Props) {
  const access = useRead(mustBePaymentsAdmin, [])
  if (access.isLoading) return <Loading />
  if (!access.failure) return <NewInvoice {...props} />
  return <ScreenContainer title="Create Invoice" outerStyle={styles.page} wait={access} />
}

const Loading = () => (
  <View style={[styles.page, styles.loading]}>
    <NavBar text="Create Invoice" />
    <ActivityIndicator
      accessibilityLabel="Loading"
      size="large"
      color={visibleColorOn('white', composerAccent())}
      style={styles.spinner}
    />
  </View>
)

function NewInvoice({route}: Props) {
  const navigation = useNavigation()
  const {selectedAccounts = [], interrupted, onInvoiceCreated} = route?.params ?? {}
  const close = useCloseScreen()
  const billing = useBilling({selectedAccounts, interrupted, onInvoiceCreated, onDone: close})
  const {bills, isSubmitting, rows} = billing
  const accounts = bills.map(({account}) => account)
  const loadedPayers = usePayers(selectedAccounts)
  const payers = loadedPayers ?? {}
  const canCharge = accounts.length > 0 && accounts.every(account => hasPaymentMethod(account, payers))
  const composer = useComposer(canCharge, interrupted?.draft)
  const {draft, change, showSheet} = composer
  const {items, coupon} = draft
  // Reloads the products when their sheet opens and when billing starts, so that `ItemList` marks items whose price is
  // outdated.
  const {products, coupons, fees} = useOffers(composer.openSheet === 'items' || isSubmitting)
  useAskBeforeLeaving(items.length > 0 && !isSubmitting)

  const [firstAccount] = accounts
  const payer = firstAccount && payers[firstAccount.userID]?.user
  const name = payer?.firstName || 'Customer'
  const {submit} = useSubmitOrResumeBilling({route, composer, billing, name, isReady: loadedPayers !== undefined})

  if (!firstAccount) {
    return (
      <ScreenContainer title="Create Invoice" outerStyle={styles.page}>
        <MissingParamsNotice text="There's nobody to bill here. Please go back and choose an account." />
      </ScreenContainer>
    )
  }
  if (!loadedPayers) return <Loading />

  const isSingle = accounts.length === 1
  const total = calculateDiscountedTotal(items, coupon)
  const intervals = intervalsOf(items)
  const error = draftError(draft)
  const countWithoutMethod = accounts.filter(account => !hasMemberWithPaymentMethod(account, payers)).length
  const missedDiscountText =
    canCharge || draft.toBePaidOutOfBand
      ? undefined
      : missedDiscount(
          Math.max(...billedAmounts(items, coupon)),
          fees,
          isSingle ? payer?.firstName : countWithoutMethod,
        )
  const countWithSubscription = bills.filter(({subscription}) => subscription).length

  return (
    <ScreenContainer
      title="Create Invoice"
      outerStyle={styles.page}
      header={isSingle ? null : <AccountBar accounts={accounts} payers={payers} amount={total} />}
      footer={
        <>
          {composer.openSheet === 'discounts' ? (
            <DiscountSheet
              coupons={coupons}
              selected={coupon}
              onSelect={composer.chooseCoupon}
              onCreate={() => {
                showSheet('discounts', false)
                navigation.push('commerceDiscounts')
              }}
              onClose={() => showSheet('discounts', false)}
            />
          ) : null}
          {rows ? (
            <ProcessingList rows={rows} payers={payers} onClose={isSubmitting ? undefined : billing.closeRows} />
          ) : null}
          {composer.openSheet === 'items' ? (
            <AddItemSheet
              products={products}
              onAddCustom={composer.addCustomItem}
              onAdd={composer.addProduct}
              onClose={() => showSheet('items', false)}
            />
          ) : null}
        </>
      }
    >
      <Inert isInert={isSubmitting}>
        {isSingle ? <BillingCard payer={payer} child={firstAccount.child} /> : null}
        <View style={[Style.get('card'), styles.form]}>
          <ItemList composer={composer} products={products} />
          <CollectionMethods composer={composer} canCharge={canCharge} />
          <DiscountSection
            coupon={coupon}
            onOpenSheet={() => showSheet('discounts', true)}
            onRemove={() => change({coupon: null})}
          />
          {intervals.length === 1 ? <SubscriptionSettings composer={composer} /> : null}
          {error ? (
            <PaymentNotice tone="red" {...error} />
          ) : items.length > 0 ? (
            <InvoiceSummary draft={draft} fees={fees} banks={summarizeBankPayers(accounts)} />
          ) : null}
          {missedDiscountText ? <StatusMessage type="error" style={styles.note} message={missedDiscountText} /> : null}
          {billing.isRest ? (
            <StatusMessage
              type="info"
              style={styles.note}
              message="The subscription was created, so its items are off this list. Only the rest is left to bill."
            />
          ) : null}
          {countWithSubscription > 0 ? (
            <StatusMessage
              type="info"
              style={styles.note}
              message={`The subscription was already created for ${countWithSubscription} of these accounts. They are billed for the one-time items only.`}
            />
          ) : null}
          <CreateButton
            text={isSingle ? `Bill ${name} $${total}` : `Bill ${accounts.length} accounts ($${total} each)`}
            isDisabled={items.length === 0 || !items.every(isComplete) || error !== null}
            isSubmitting={isSubmitting}
            onPress={submit}
          />
        </View>
      </Inert>
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  page: {backgroundColor: '#F5F7FA'},
  loading: {flex: 1},
  spinner: {marginTop: 60},
  form: {gap: 24, marginTop: 0, padding: 16, borderRadius: 16},
  note: {width: '100%'},
})
