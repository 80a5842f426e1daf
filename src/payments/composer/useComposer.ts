import {useState} from 'react'
import type {ComposerItem, InvoiceDraft} from '#/core/billing'
import type {CollectionMethod, Coupon, Product} from '#/core/paymentRecords'
import {Analytics} from '#/services/Analytics'
import {useToday} from '#/ui/useToday'
import {customItem, daysUntilDueFrom, intervalsOf, isOneTime, isRecurring, productItem, quantityFrom} from './items'
import {startNotBefore} from './schedule'

const log = (event: string, details?: object) => Analytics.logEvent(`touch_commerceCreateInvoice_${event}`, details)

const emptyDraft = {
  items: [],
  coupon: null,
  daysUntilDue: 30,
  toBePaidOutOfBand: false,
  start: null,
  end: null,
}

type Sheet = 'items' | 'discounts'
const sheetEvents = {items: 'toggleAddItemModal', discounts: 'toggleDiscounts'}

/**
 * The draft of an invoice, and the actions that edit it. If all payers have a payment method, the invoice is charged
 * automatically unless the admin decides otherwise.
 */
export function useComposer(canCharge: boolean, initialDraft?: InvoiceDraft) {
  const [fields, setFields] = useState<Omit<InvoiceDraft, 'collectionMethod'>>(initialDraft ?? emptyDraft)
  const [selectedMethod, setSelectedMethod] = useState(initialDraft?.collectionMethod)
  /** Whether the form shows the start and end date of the subscription. */
  const [areSettingsOpen, setAreSettingsOpen] = useState(false)
  const [openSheet, setOpenSheet] = useState<Sheet | null>(null)
  const collectionMethod = selectedMethod ?? (canCharge ? 'charge_automatically' : 'send_invoice')
  const today = useToday()
  const draft: InvoiceDraft = {...fields, start: startNotBefore(today, fields.start), collectionMethod}
  const {items} = draft

  const change = (part: Partial<InvoiceDraft>) => setFields(previous => ({...previous, ...part}))

  const changeItems = (next: ComposerItem[]) => {
    change({items: next})
    const intervals = intervalsOf(next)
    if (intervals.length === 0) return
    setAreSettingsOpen(intervals.length === 1)
    Analytics.logEvent('action_commerceCreateInvoice_subsItemsChanged', {
      hasSubscriptionItems: true,
      hasOneTimeItems: next.some(isOneTime),
      hasMixedIntervals: intervals.length > 1,
      itemCount: next.length,
    })
  }
  const changeItem = (index: number, item: ComposerItem) =>
    changeItems(items.map((old, itemIndex) => (itemIndex === index ? item : old)))

  const showSheet = (sheet: Sheet, show: boolean) => {
    log(sheetEvents[sheet], {show})
    setOpenSheet(show ? sheet : null)
  }
  const add = (item: ComposerItem) => {
    changeItems([...items, item])
    showSheet('items', false)
  }

  return {
    draft,
    change,
    areSettingsOpen,
    openSheet,
    showSheet,

    addItem() {
      log('addItem')
      showSheet('items', true)
    },
    addCustomItem() {
      log('addCustomItem')
      add(customItem)
    },
    addProduct(product: Product) {
      const isSubscription = Boolean(product.default_price?.recurring)
      log('addProductItem', {productId: product.id, productName: product.name, isSubscription})
      add(productItem(product))
    },
    changeCustomItem(index: number, field: 'amount' | 'description', text: string) {
      log('updateCustomItem', {field})
      const item = items[index]
      if (item?.type === 'custom') changeItem(index, {...item, [field]: text})
    },
    setQuantity(index: number, input: string | number) {
      const item = items[index]
      if (item?.type !== 'product') return
      const quantity = quantityFrom(input)
      log('updateProductQty', {productId: item.productId, quantity})
      changeItem(index, {...item, quantity})
    },
    remove(index: number) {
      const item = items[index]
      if (!item) return
      log('removeItem', {itemType: item.type, isSubscription: isRecurring(item)})
      changeItems(items.filter((_, itemIndex) => itemIndex !== index))
    },

    /** Selects a coupon and closes the sheet. If it was selected already, removes it and leaves the sheet open. */
    chooseCoupon(coupon: Coupon) {
      const details = {discountId: coupon.id, discountName: coupon.name}
      if (coupon.id === draft.coupon?.id) {
        log('removeDiscount', details)
        return change({coupon: null})
      }
      log('addDiscount', {...details, discountType: coupon.percent_off ? 'percent' : 'fixed'})
      change({coupon})
      showSheet('discounts', false)
    },

    setCollectionMethod(method: CollectionMethod) {
      log('setCollectionMethod', {method})
      setSelectedMethod(method)
      if (method === 'charge_automatically') change({toBePaidOutOfBand: false})
    },
    /** Keeps the current collection method, even if the default would change. */
    keepMethod: () => setSelectedMethod(collectionMethod),
    // The next two settings don't apply to automatic charges. So changing one also selects "send_invoice".
    /** "Out of band" means that the payer pays with cash or a check, not through the app. */
    setPaidOutOfBand(enabled: boolean) {
      log('togglePaidOutOfBand', {enabled})
      setSelectedMethod('send_invoice')
      change({toBePaidOutOfBand: enabled})
    },
    setDaysUntilDue(input: string) {
      setSelectedMethod('send_invoice')
      change({daysUntilDue: daysUntilDueFrom(input)})
    },

    setStart(start: Date | null) {
      log('setStartDate', {date: start?.toISOString() ?? null})
      change({start})
    },
    setEnd(end: Date | null) {
      log('setEndDate', {date: end?.toISOString() ?? null})
      change({end})
    },
    toggleSettings() {
      log('toggleSubsSettings', {show: !areSettingsOpen})
      setAreSettingsOpen(!areSettingsOpen)
    },
  }
}

export type Composer = ReturnType<typeof useComposer>
