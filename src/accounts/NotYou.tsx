import {OtherWay} from '#/people/OtherWay'
import {signOut} from '#/people/signOut'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'

/** Lets somebody sign out who finds another person's account on the way into an app. */
export const NotYou = () => {
  const color = asTextOnWhite(Rex.getConfig()?.colors?.button || Glob.get('vantiloColor'))
  return (
    <OtherWay onPress={() => void signOut()}>
      Not you? <Text style={{fontWeight: 'bold', color}}>Sign out</Text>
    </OtherWay>
  )
}
