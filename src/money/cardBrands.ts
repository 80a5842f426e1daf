import {iconIDs} from '#/core/icons'

type CardBrand = {name: string; color: string; icon: string}

const unknownBrand = {name: '', color: '#505050', icon: iconIDs['credit-card']}

const brands = new Map<string, CardBrand>([
  ['visa', {name: 'VISA', color: '#0D4F9E', icon: iconIDs['credit-card-outline']}],
  ['mastercard', {name: 'MASTERCARD', color: '#363636', icon: iconIDs['credit-card-multiple-outline']}],
  ['amex', {name: 'AMEX', color: '#006FCF', icon: iconIDs['credit-card-chip-outline']}],
  ['discover', {name: 'DISCOVER', color: '#F27712', icon: iconIDs['credit-card-search-outline']}],
  ['diners', {name: 'DINERS CLUB', color: '#0079BE', icon: iconIDs['credit-card-clock-outline']}],
  ['jcb', {name: 'JCB', color: '#0B4EA2', icon: iconIDs['credit-card-marker-outline']}],
  ['unionpay', {name: 'UNIONPAY', color: '#00447C', icon: unknownBrand.icon}],
])

/** Name, color and icon of a card brand. `brand` is the payment processor's name for it, such as `amex`. */
export const cardBrand = (brand?: string) => brands.get(brand?.toLowerCase() ?? '') ?? unknownBrand
