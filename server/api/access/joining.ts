import {ownBuilds} from '../../../builds/catalogue.ts'
import {allOf, anyOf, appPath, config, creator, isOwner, mayBecomeOwner, metadata} from './callers.ts'

/**
 * The passcode or invitation that this account has shown, as recorded by the API. It counts only while the passcode is
 * unchanged, or the invitation still has the same e-mail address. An empty text is recorded for people whom their
 * school lets in while no passcode is set.
 */
const unlocks = "root.child('opened/' + $app + '/' + auth.uid)"
function isUnlocked(lock: string, path: string) {
  const [shown, passcode] = [`${unlocks}.child(${lock})`, `root.child(${appPath} + '/security/' + ${path})`]
  const isSame = allOf(`${shown}.isString()`, `${shown}.val() === ${passcode}.val()`)
  return anyOf(isSame, allOf(`${shown}.val() === ''`, `!${passcode}.exists()`))
}
const invitation = `root.child(${appPath} + '/userInvitations/users/' + ${unlocks}.child('invitation/key').val())`
const isInvited = allOf(
  `${unlocks}.child('invitation').exists()`,
  `${invitation}.child('email').val() === ${unlocks}.child('invitation/email').val()`,
)
/** Whether the caller may join this app. Builds for a single app never ask for its passcode, so these apps are open. */
const mayEnter = anyOf(
  `${metadata}.child('locked').val() !== true`,
  ...ownBuilds.map(({databaseAppID}) => `$app === '${databaseAppID}'`),
  isUnlocked("'app'", "'lockedPasscode'"),
  isInvited,
  `${creator}.val() === auth.uid`,
  mayBecomeOwner,
)
/**
 * Until its owner has confirmed the e-mail address, other people at the school can also sign in to an account that the
 * school created. So it can join only the apps of that school.
 */
export const mayJoin = allOf(
  mayEnter,
  anyOf(
    'auth.token.school == null',
    "root.child('schoolConnections/' + $app + '/schoolID').val() === auth.token.school",
  ),
)
export const isCallersEmail = (email: string) => `${email}.val().toLowerCase() === auth.token.email.toLowerCase()`
export const mayHaveType = (type: string) =>
  anyOf(
    `${config}.child('granularSecurityEnabled').val() !== true`,
    `root.child(${appPath} + '/userAccountConfig/accountTypes/' + ${type} + '/locked').val() !== true`,
    isUnlocked(`'types/' + ${type}`, `'accountTypes/' + ${type} + '/lockedPasscode'`),
    allOf(isInvited, `${invitation}.child('type').val() === ${type}`, isCallersEmail(`${invitation}.child('email')`)),
    isOwner,
    mayBecomeOwner,
  )
