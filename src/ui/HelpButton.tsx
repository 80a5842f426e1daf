import {iconIDs} from '#/core/icons'
import type {AlertButton} from '#/device/alert'
import {Analytics} from '#/services/Analytics'
import {Util} from '#/services/Util'
import {NavBarButton} from './NavBarButton'
import {useNavigation} from './useNavigation'

/**
 * The content of the dialog that `HelpButton` opens. A button in the dialog opens `url` or, with `isContactUs`, the
 * support screen. `isSchool` makes the support screen offer phone and video calls.
 */
export type Help = {title?: string; message?: string; url?: string; isContactUs?: boolean; isSchool?: boolean}

type Props = {help: Help; color: string}

/** Opens a dialog that explains the screen. */
export function HelpButton({help, color}: Props) {
  const navigation = useNavigation()
  const {title = '', message, url, isContactUs, isSchool} = help
  const loggedButton = (text: string, action: string, callback?: () => void) => ({
    text,
    onPress: () => {
      Analytics.logEvent('touch_HelpButton', {title, message, action})
      callback?.()
    },
  })
  const showHelp = () => {
    const buttons: AlertButton[] = [{...loggedButton('Done', 'Done'), style: 'cancel'}]
    if (url) {
      buttons.push(loggedButton('Learn More', 'LearnMore', () => navigation.push('webNav', {title, url})))
    } else if (isContactUs) {
      buttons.push(loggedButton('Contact Us', 'ContactUs', () => navigation.push('help', {isSchool})))
    }
    Util.alert(title, message, buttons)
  }
  return <NavBarButton data={{icon: iconIDs['help-circle']}} label="Help" color={color} onPress={showHelp} />
}
