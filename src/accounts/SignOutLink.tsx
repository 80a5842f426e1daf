import {FormFooterLink} from '#/people/FormFooterLink'
import {signOut} from '#/people/signOut'
import {buttonColor} from '#/ui/appColors'
import {asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'

/** Lets people sign out if somebody else's account is signed in when they want to join an app. */
export const SignOutLink = () => {
  const color = asTextOnWhite(buttonColor())
  return (
    <FormFooterLink onPress={() => void signOut()}>
      Not you? <Text style={{fontWeight: 'bold', color}}>Sign out</Text>
    </FormFooterLink>
  )
}
