import {getAccountType} from '#/core/accountTypes'
import type {AccountType} from '#/core/records'
import {arrange} from './arrange'
import {baseDbRoute} from './paths'
import {anytime, asList, live, newKey, read, replace, transaction, updatePaths} from './records'

type AccountTypes = Record<string, AccountType>
/** Names of the screens that new members start with, by account type. */
type DefaultPortals = Record<string, string[] | undefined>

// Operations with several steps pass the app along, since the user may open another one meanwhile.

const typesOf = (app: string) => `${app}/userAccountConfig/accountTypes`
/**
 * Apps from before account types were stored have only these lists. They are kept up to date for older versions of the
 * program.
 */
const olderListsOf = (app: string) => `${app}/content/defaultPortals`

export const fetchAllAccountTypeDetails = () => read<AccountTypes>(typesOf(baseDbRoute()))

export const fetchAccountTypeDetails = (key: string) => read<AccountType>(`${typesOf(baseDbRoute())}/${key}`)

export const [subscribeToAccountTypes, unsubscribeFromAccountTypes] = live<AccountTypes>(() => typesOf(baseDbRoute()))

const typeFromOlderList = (key: string, defaultPortals?: string[]): AccountType => {
  const {buttonText, iconName} = getAccountType(key)
  return {defaultPortals, title: buttonText, icon: iconName}
}

/** Creates the account types of an app that has only the older lists. Account types that exist already are kept. */
export async function setAccountTypesIfLegacyDb(app = baseDbRoute()) {
  if (await read(typesOf(app))) return
  const lists = await read<DefaultPortals>(olderListsOf(app))
  if (!lists) return
  const types = Object.fromEntries(Object.entries(lists).map(([key, names]) => [key, typeFromOlderList(key, names)]))
  await transaction<AccountTypes>(typesOf(app), stored => (stored ? undefined : types))
}

export async function setAccountTypeDetails(key: string, details: AccountType | null) {
  const app = baseDbRoute()
  await setAccountTypesIfLegacyDb(app)
  await replace(`${typesOf(app)}/${key}`, details)
}

/** Changes only these fields; null removes one. */
export async function updateAccountType(
  key: string,
  fields: {[Field in keyof AccountType]?: AccountType[Field] | null},
  app = baseDbRoute(),
) {
  await setAccountTypesIfLegacyDb(app)
  await updatePaths(
    Object.fromEntries(Object.entries(fields).map(([field, value]) => [`${typesOf(app)}/${key}/${field}`, value])),
  )
}

/** Changes only the passcode of this account type. */
export const setAccountTypePasscode = (key: string, lockedPasscode: string) =>
  replace(`${baseDbRoute()}/security/accountTypes/${key}/lockedPasscode`, lockedPasscode)

export async function addAccountType(details: AccountType) {
  const app = baseDbRoute()
  await setAccountTypesIfLegacyDb(app)
  await anytime.replace(`${typesOf(app)}/${newKey(typesOf(app))}`, details)
}

// Default screens

export async function getAllDefaultPortals(
  show: (lists: DefaultPortals | null) => void = () => {},
  app = baseDbRoute(),
) {
  const types = await read<AccountTypes>(typesOf(app))
  const lists = types
    ? Object.fromEntries(Object.entries(types).map(([key, type]) => [key, type.defaultPortals]))
    : await read<DefaultPortals>(olderListsOf(app))
  show(lists)
  return lists
}

const inBothLayouts = (app: string, key: string, navNames: string[]) => ({
  [`${typesOf(app)}/${key}/defaultPortals`]: navNames,
  [`${olderListsOf(app)}/${key}`]: navNames,
})

/** Copies the stored list, not the given one: another admin may have changed it meanwhile. */
const updateOlderList = async (app: string, key: string) =>
  replace(`${olderListsOf(app)}/${key}`, await read(`${typesOf(app)}/${key}/defaultPortals`))

/** With `shown`, the list that the user saw, only their changes are stored. */
export async function setDefaultPortals(accountTypeKey: string, navNames: string[], shown?: string[]) {
  const app = baseDbRoute()
  await setAccountTypesIfLegacyDb(app)
  if (!shown) return updatePaths(inBothLayouts(app, accountTypeKey, navNames))
  await arrange(`${typesOf(app)}/${accountTypeKey}/defaultPortals`, shown, navNames)
  await updateOlderList(app, accountTypeKey)
}

/** Gives every account type the same list. */
export async function setAllDefaultPortals(navNames: string[], app = baseDbRoute()) {
  await setAccountTypesIfLegacyDb(app)
  const keys = Object.keys((await getAllDefaultPortals(undefined, app)) ?? {})
  await updatePaths(Object.assign({}, ...keys.map(key => inBothLayouts(app, key, navNames))))
}

/** Removes a screen from the default list of an account type, and keeps what others change in the list meanwhile. */
export async function removeFromDefaultPortals(accountTypeKey: string, navName: string, app = baseDbRoute()) {
  await setAccountTypesIfLegacyDb(app)
  await transaction<string[]>(`${typesOf(app)}/${accountTypeKey}/defaultPortals`, stored =>
    asList(stored).filter(name => name !== navName),
  )
  await updateOlderList(app, accountTypeKey)
}
