import {ownBuilds} from '../../../builds/catalogue.ts'
import {app, both, config, creator, either, mayOwn, metadata, owns} from './callers.ts'

/**
 * What the caller has shown to get in, as the server notes it, counts while it is what opens the door: the passcode, or an
 * invitation that is for the same address. Without any passcode, a school's word is noted as an empty one.
 */
const opened = "root.child('opened/' + $app + '/' + auth.uid)"
function isOpened(door: string, place: string) {
  const [shown, passcode] = [`${opened}.child(${door})`, `root.child(${app} + '/security/' + ${place})`]
  const isSame = both(`${shown}.isString()`, `${shown}.val() === ${passcode}.val()`)
  return either(isSame, both(`${shown}.val() === ''`, `!${passcode}.exists()`))
}
const invitation = `root.child(${app} + '/userInvitations/users/' + ${opened}.child('invitation/key').val())`
const isInvited = both(
  `${opened}.child('invitation').exists()`,
  `${invitation}.child('email').val() === ${opened}.child('invitation/email').val()`,
)
/** Builds of one app have no door before it. */
const mayEnter = either(
  `${metadata}.child('locked').val() !== true`,
  ...ownBuilds.map(({databaseAppID}) => `$app === '${databaseAppID}'`),
  isOpened("'app'", "'lockedPasscode'"),
  isInvited,
  `${creator}.val() === auth.uid`,
  mayOwn,
)
/** Others at the school can sign in to an account that it has made, too, until its owner has shown the address by mail. */
export const mayJoin = both(
  mayEnter,
  either(
    'auth.token.school == null',
    "root.child('schoolConnections/' + $app + '/schoolID').val() === auth.token.school",
  ),
)
export const isCallers = (address: string) => `${address}.val().toLowerCase() === auth.token.email.toLowerCase()`
export const mayBe = (type: string) =>
  either(
    `${config}.child('granularSecurityEnabled').val() !== true`,
    `root.child(${app} + '/userAccountConfig/accountTypes/' + ${type} + '/locked').val() !== true`,
    isOpened(`'types/' + ${type}`, `'accountTypes/' + ${type} + '/lockedPasscode'`),
    both(isInvited, `${invitation}.child('type').val() === ${type}`, isCallers(`${invitation}.child('email')`)),
    owns,
    mayOwn,
  )
