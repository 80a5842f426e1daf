import type {ComposerItem, CustomItem, ProductItem} from '#/core/billing'
import type {Interval, Product} from '#/core/paymentRecords'
import {isAmount} from '#/money/amounts'
import {frequencyText} from '#/money/purchases'

export const customItem: CustomItem = {type: 'custom', amount: '', description: ''}

export const productItem = ({id, name = '', images, default_price: price}: Product): ProductItem => ({
  type: 'product',
  productId: id,
  priceId: price?.id ?? '',
  name,
  amount: (price?.unit_amount ?? 0) / 100,
  quantity: 1,
  image: images?.[0] ?? null,
  subscriptionInterval: price?.recurring?.interval ?? null,
  subscriptionIntervalCount: price?.recurring?.interval_count,
})

type Recurring = ProductItem & {subscriptionInterval: Interval}

export const isRecurring = (item: ComposerItem): item is Recurring =>
  item.type === 'product' && item.subscriptionInterval !== null

export const isOneTime = (item: ComposerItem) => !isRecurring(item)

/** Whether a product still has the price at which it was added. True as long as no products have been loaded. */
export const isSoldAtThisPrice = ({priceId}: ProductItem, products: Product[] = []) =>
  products.length === 0 || products.some(({default_price}) => default_price?.id === priceId)

export const billingIntervalOf = ({
  subscriptionInterval: interval,
  subscriptionIntervalCount: interval_count,
}: Recurring) => ({
  interval,
  interval_count,
})

/** The different intervals of the recurring items, like "every 3 months". An invoice can have only one. */
export const intervalsOf = (items: ComposerItem[]) => [
  ...new Set(items.filter(isRecurring).map(item => frequencyText(billingIntervalOf(item)))),
]

/** Whether an amount is valid. A negative one like "-5" reduces the total. "- 5" isn't valid: it can't be parsed. */
export const isItemAmount = (text: string) => isAmount(text.trim().replace(/^-(?=\S)/, ''))

export const isComplete = (item: ComposerItem) => item.type === 'product' || Boolean(item.amount && item.description)

const wholeNumber = (input: string | number) => Number.parseInt(String(input), 10) || 0

export const quantityFrom = (input: string | number) => Math.max(1, wholeNumber(input))

export const daysUntilDueFrom = (text: string) => Math.min(365, Math.max(1, wholeNumber(text)))
