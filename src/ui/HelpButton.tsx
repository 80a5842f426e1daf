import {icons} from '#/core/icons'
import type {Navigation} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Util} from '#/services/Util'
import {NavBarButton} from './NavBarButton'

export type Help = {title?: string; message?: string; url?: string; isContactUs?: boolean; isSchool?: boolean}

type Props = {help: Help; color: string; navigation?: Navigation}

/** Explains a screen. The way on from there needs `navigation`. */
export function HelpButton({help, color, navigation}: Props) {
  const {title = '', message, url, isContactUs, isSchool} = help
  const answer = (text: string, action: string, then?: () => void) => ({
    text,
    onPress: () => {
      Analytics.logEvent('touch_HelpButton', {title, message, action})
      then?.()
    },
  })
  const show = () => {
    const buttons = [answer('Done', 'Done')]
    if (navigation && url) {
      buttons.push(answer('Learn More', 'LearnMore', () => navigation.push('webNav', {title, url})))
    } else if (navigation && isContactUs) {
      buttons.push(answer('Contact Us', 'ContactUs', () => navigation.push('help', {isSchool})))
    }
    Util.alert(title, message, buttons)
  }
  return <NavBarButton data={{icon: icons['help-circle']}} label="Help" color={color} onPress={show} />
}
