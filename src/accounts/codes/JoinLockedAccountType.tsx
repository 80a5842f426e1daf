import type {ScreenProps} from '#/core/routes'
import {withArticle} from '#/core/withArticle'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {PasscodeForm} from './PasscodeForm'

/** Asks for the passcode of an account type. Then it opens the sign-up form, or returns to it. */
export function JoinLockedAccountType({navigation, route}: ScreenProps<'joinLockedAccountType'>) {
  const {accountType, isForSignUp, ...signUpParams} = route?.params ?? {}
  const {key = '', title = key} = accountType ?? {}

  return (
    <PasscodeForm
      subtitle={`${title} is a secure account type, so you need a code in order to join this app as ${withArticle(title).toLowerCase()}. If you have the code, please enter it here.`}
      check={passcode => Database.tryToUnlockAccountType(key, passcode)}
      onUnlock={() => {
        Rex.setUserType(key)
        if (isForSignUp) navigation.goBack()
        else navigation.push('signup', {...signUpParams, accountType})
      }}
    />
  )
}
