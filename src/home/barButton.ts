type Home = {
  isEditing?: boolean
  mayCustomize: boolean
  /** Members pay bills in this app. */
  hasBilling: boolean
  isDemoAccount?: boolean
  /** The payment processor has answered, or can't. */
  knowsCustomer?: boolean
}

/** What stands at the right end of the home bar. */
export function barButton({isEditing, mayCustomize, hasBilling, isDemoAccount, knowsCustomer = true}: Home) {
  if (isEditing) return 'check'
  if (!mayCustomize) return null
  if (!hasBilling || isDemoAccount) return 'customize'
  return knowsCustomer ? 'money' : 'loading'
}
