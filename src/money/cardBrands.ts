type CardBrand = {name: string; color: string; icon: string}

const unknown = {name: '', color: '#505050', icon: '3550c565-778d-471f-bf15-553fb5e79cff'}

const brands = new Map<string, CardBrand>([
  ['visa', {name: 'VISA', color: '#0D4F9E', icon: '8e15c027-4ec8-4c87-b82d-82081f989b39'}],
  ['mastercard', {name: 'MASTERCARD', color: '#363636', icon: '1b2ac297-44b3-42ea-86ad-b6a86ec4aa97'}],
  ['amex', {name: 'AMEX', color: '#006FCF', icon: 'e39bd571-8880-4019-9ec3-3fc1ce9b41d7'}],
  ['discover', {name: 'DISCOVER', color: '#F27712', icon: '0c183fb6-3a11-41e2-9ed3-72174e93ef93'}],
  ['diners', {name: 'DINERS CLUB', color: '#0079BE', icon: 'cc81e7ce-5e53-459d-b9e3-2c2009acb903'}],
  ['jcb', {name: 'JCB', color: '#0B4EA2', icon: '77437a63-99b3-46d4-8c86-a0bf390a576b'}],
  ['unionpay', {name: 'UNIONPAY', color: '#00447C', icon: unknown.icon}],
])

/** How a card's face looks, by the brand that the payment processor names. */
export const cardBrand = (brand?: string) => brands.get(brand?.toLowerCase() ?? '') ?? unknown
