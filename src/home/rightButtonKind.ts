type Home = {
  isEditing?: boolean
  mayCustomize: boolean
  /** Members pay invoices in this app. */
  hasBilling: boolean
  isDemoAccount?: boolean
  /** The member's record at the payment processor has loaded, or loading it has failed. */
  isCustomerLoaded?: boolean
}

/**
 * Selects the button at the right end of the home screen's bar. With billing, "money" replaces "customize", since tiles
 * can also be arranged after a long press.
 */
export function rightButtonKind({isEditing, mayCustomize, hasBilling, isDemoAccount, isCustomerLoaded = true}: Home) {
  if (isEditing) return 'check'
  if (!mayCustomize) return null
  if (!hasBilling || isDemoAccount) return 'customize'
  return isCustomerLoaded ? 'money' : 'loading'
}
