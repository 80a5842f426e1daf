import {standaloneBuilds} from '../../../builds/catalogue.ts'
import {allOf, anyOf, appPath, config, creator, isOwner, mayClaimApp, metadata} from './callers.ts'

/** Here the API records the passcodes that this account has entered, and the invitation with which it joins. */
const unlocks = "root.child('opened/' + $app + '/' + auth.uid)"
/**
 * Whether the caller has entered the current passcode. People who sign in with the connected school needn't enter the
 * passcode of their account type: the API records it for them, or an empty text if the type has no passcode.
 */
function isUnlocked(lock: string, passcodePath: string) {
  const entered = `${unlocks}.child(${lock})`
  const passcode = `root.child(${appPath} + '/security/' + ${passcodePath})`
  const isSame = allOf(`${entered}.isString()`, `${entered}.val() === ${passcode}.val()`)
  return anyOf(isSame, allOf(`${entered}.val() === ''`, `!${passcode}.exists()`))
}
const invitation = `root.child(${appPath} + '/userInvitations/users/' + ${unlocks}.child('invitation/key').val())`
/** An invitation no longer counts if an admin has removed it or corrected its e-mail address. */
const isInvited = allOf(
  `${unlocks}.child('invitation').exists()`,
  `${invitation}.child('email').val() === ${unlocks}.child('invitation/email').val()`,
)
/**
 * Whether this app is open to the caller. Apps with a build of their own are open to everybody, since that build never
 * asks for a passcode. Creators who have left may join again, although `isOwner` is false for them.
 */
const mayEnter = anyOf(
  `${metadata}.child('locked').val() !== true`,
  ...standaloneBuilds.map(({databaseAppID}) => `$app === '${databaseAppID}'`),
  isUnlocked("'app'", "'lockedPasscode'"),
  isInvited,
  `${creator}.val() === auth.uid`,
  mayClaimApp,
)
/**
 * Whether the caller may join this app. An account that a school has created can join only the apps of that school
 * until its owner has confirmed the e-mail address. Before that, other people at the school can sign in to it, too.
 */
export const mayJoin = allOf(
  mayEnter,
  anyOf(
    'auth.token.school == null',
    "root.child('schoolConnections/' + $app + '/schoolID').val() === auth.token.school",
  ),
)
export const isCallersEmail = (email: string) => `${email}.val().toLowerCase() === auth.token.email.toLowerCase()`
/**
 * Whether the caller may choose this account type. Locked types require a passcode or an invitation, except for the
 * owner.
 */
export const mayHaveType = (type: string) =>
  anyOf(
    `${config}.child('granularSecurityEnabled').val() !== true`,
    `root.child(${appPath} + '/userAccountConfig/accountTypes/' + ${type} + '/locked').val() !== true`,
    isUnlocked(`'types/' + ${type}`, `'accountTypes/' + ${type} + '/lockedPasscode'`),
    allOf(isInvited, `${invitation}.child('type').val() === ${type}`, isCallersEmail(`${invitation}.child('email')`)),
    isOwner,
    mayClaimApp,
  )
