import {OtherWay} from '#/people/OtherWay'
import {signOut} from '#/people/signOut'
import {buttonColor} from '#/ui/accentColor'
import {asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'

/** Lets somebody sign out who finds another person's account on the way into an app. */
export const NotYou = () => {
  const color = asTextOnWhite(buttonColor())
  return (
    <OtherWay onPress={() => void signOut()}>
      Not you? <Text style={{fontWeight: 'bold', color}}>Sign out</Text>
    </OtherWay>
  )
}
