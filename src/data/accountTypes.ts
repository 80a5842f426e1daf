import {getBuiltInAccountType} from '#/core/accountTypes'
import type {AccountType} from '#/core/records'
import {storeArrangement} from './arrange'
import {baseDbRoute} from './paths'
import {anytime, asList, live, newKey, read, replace, transactionAcrossReconnects, updatePaths} from './records'

type AccountTypes = Record<string, AccountType>
/** Names of the screens that new members start with, by account type. */
type DefaultPortals = Record<string, string[] | undefined>

// Functions with several steps read `appPath` once and pass it on, since the user may open another app meanwhile.

const typesPath = (appPath: string) => `${appPath}/userAccountConfig/accountTypes`
/**
 * Path of the older lists of default screens. Apps that were made before the database had account types have only these
 * lists. They are kept up to date for older versions of the program.
 */
const olderListsPath = (appPath: string) => `${appPath}/content/defaultPortals`

export const fetchAllAccountTypeDetails = () => read<AccountTypes>(typesPath(baseDbRoute()))

export const fetchAccountTypeDetails = (key: string) => read<AccountType>(`${typesPath(baseDbRoute())}/${key}`)

export const [subscribeToAccountTypes, unsubscribeFromAccountTypes] = live<AccountTypes>(() => typesPath(baseDbRoute()))

const typeFromOlderList = (key: string, defaultPortals?: string[]): AccountType => {
  // The program's own template for this key, not a record of the app. For an unknown key, it is the template "Other".
  const {buttonText, iconName} = getBuiltInAccountType(key)
  return {defaultPortals, title: buttonText, icon: iconName}
}

/** Creates the account types of an app that has only the older lists. Account types that exist already are kept. */
export async function setAccountTypesIfLegacyDb(appPath = baseDbRoute()) {
  if (await read(typesPath(appPath))) return
  const lists = await read<DefaultPortals>(olderListsPath(appPath))
  if (!lists) return
  const types = Object.fromEntries(Object.entries(lists).map(([key, names]) => [key, typeFromOlderList(key, names)]))
  await transactionAcrossReconnects<AccountTypes>(typesPath(appPath), stored => (stored ? undefined : types))
}

export async function setAccountTypeDetails(key: string, details: AccountType | null) {
  const appPath = baseDbRoute()
  await setAccountTypesIfLegacyDb(appPath)
  await replace(`${typesPath(appPath)}/${key}`, details)
}

/** Changes only these fields; null removes one. */
export async function updateAccountType(
  key: string,
  fields: {[Field in keyof AccountType]?: AccountType[Field] | null},
  appPath = baseDbRoute(),
) {
  await setAccountTypesIfLegacyDb(appPath)
  await updatePaths(
    Object.fromEntries(
      Object.entries(fields).map(([field, value]) => [`${typesPath(appPath)}/${key}/${field}`, value]),
    ),
  )
}

export const setAccountTypePasscode = (key: string, lockedPasscode: string) =>
  replace(`${baseDbRoute()}/security/accountTypes/${key}/lockedPasscode`, lockedPasscode)

export async function addAccountType(details: AccountType) {
  const appPath = baseDbRoute()
  await setAccountTypesIfLegacyDb(appPath)
  await anytime.replace(`${typesPath(appPath)}/${newKey(typesPath(appPath))}`, details)
}

// Default screens

export async function getAllDefaultPortals(
  show: (lists: DefaultPortals | null) => void = () => {},
  appPath = baseDbRoute(),
) {
  const types = await read<AccountTypes>(typesPath(appPath))
  const lists = types
    ? Object.fromEntries(Object.entries(types).map(([key, type]) => [key, type.defaultPortals]))
    : await read<DefaultPortals>(olderListsPath(appPath))
  show(lists)
  return lists
}

/** The changes that store a list of default screens in the account type and in its older list. */
const inBothLayouts = (appPath: string, key: string, navNames: string[]) => ({
  [`${typesPath(appPath)}/${key}/defaultPortals`]: navNames,
  [`${olderListsPath(appPath)}/${key}`]: navNames,
})

/**
 * Copies the default screens of an account type to its older list. They are read from the database first, since they
 * may include changes by another admin.
 */
const updateOlderList = async (appPath: string, key: string) =>
  replace(`${olderListsPath(appPath)}/${key}`, await read(`${typesPath(appPath)}/${key}/defaultPortals`))

/**
 * Replaces the default screens of an account type. `base` is the list that the user saw before editing. If it is given,
 * only the user's changes are stored, and those by others are kept.
 */
export async function setDefaultPortals(accountTypeKey: string, navNames: string[], base?: string[]) {
  const appPath = baseDbRoute()
  await setAccountTypesIfLegacyDb(appPath)
  if (!base) return updatePaths(inBothLayouts(appPath, accountTypeKey, navNames))
  await storeArrangement(`${typesPath(appPath)}/${accountTypeKey}/defaultPortals`, base, navNames)
  await updateOlderList(appPath, accountTypeKey)
}

/** Gives every account type the same list. */
export async function setAllDefaultPortals(navNames: string[], appPath = baseDbRoute()) {
  await setAccountTypesIfLegacyDb(appPath)
  const keys = Object.keys((await getAllDefaultPortals(undefined, appPath)) ?? {})
  await updatePaths(Object.assign({}, ...keys.map(key => inBothLayouts(appPath, key, navNames))))
}

/** Removes a screen from the default list of an account type, and keeps what others change in the list meanwhile. */
export async function removeFromDefaultPortals(accountTypeKey: string, navName: string, appPath = baseDbRoute()) {
  await setAccountTypesIfLegacyDb(appPath)
  await transactionAcrossReconnects<string[]>(`${typesPath(appPath)}/${accountTypeKey}/defaultPortals`, stored =>
    asList(stored).filter(name => name !== navName),
  )
  await updateOlderList(appPath, accountTypeKey)
}
