import {type ReactNode, use} from 'react'
import {ActivityIndicator, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {icons} from '#/core/icons'
import type {Navigation} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {barInk} from './barInk'
import {buttonIconSize} from './barSizes'
import {Ground} from './ground'
import {Icon} from './icons/Icon'
import {Touchable} from './Touchable'

export type Help = {title?: string; message?: string; url?: string; isContactUs?: boolean; isSchool?: boolean}

type Props = {
  position?: 'right' | 'left' | 'rightInner'
  /** In place of the colour of the app's bars. */
  color?: string
  style?: StyleProp<ViewStyle>
} & (
  | {
      type?: 'icon'
      /** The icon's catalogue id. */
      data: {icon: string}
      /** What the button does, for screen readers. */
      label: string
      onPress?: () => void
    }
  /** Shows an explanation when pressed. Its link to support needs `navigation`. */
  | {type: 'help'; data: Help; label?: string; navigation?: Navigation}
  | {type: 'custom'; customContent: ReactNode; label?: string; onPress?: () => void}
  | {type: 'loading'}
)

const size = buttonIconSize(Glob.get('dimensions').width)

/** The standard button that a screen hands to the bar. */
export function NavBarButton({position = 'right', color: given, style, ...button}: Props) {
  const color = barInk(use(Ground), given)
  const area = [styles.area, styles[position], style]

  if (button.type === 'loading') {
    return (
      <View style={area}>
        <ActivityIndicator color={color} accessibilityLabel="Loading" />
      </View>
    )
  }
  if (button.type === 'help') {
    const {data, label = 'Help', navigation} = button
    return (
      <Touchable style={area} accessibilityLabel={label} onPress={() => showHelp(data, navigation)}>
        <Icon icon={icons['help-circle']} size={size} color={color} />
      </Touchable>
    )
  }
  return (
    <Touchable
      style={area}
      accessibilityLabel={button.label}
      disabled={button.type !== 'custom' && !button.onPress}
      onPress={button.onPress}
    >
      {button.type === 'custom' ? button.customContent : <Icon icon={button.data.icon} size={size} color={color} />}
    </Touchable>
  )
}

function showHelp({title = '', message, url, isContactUs, isSchool}: Help, navigation?: Navigation) {
  const answer = (text: string, action: string, then?: () => void) => ({
    text,
    onPress: () => {
      Analytics.logEvent('touch_HelpButton', {title, message, action})
      then?.()
    },
  })
  const buttons = [answer('Done', 'Done')]
  if (navigation && url) {
    buttons.push(answer('Learn More', 'LearnMore', () => navigation.push('webNav', {title, url})))
  } else if (navigation && isContactUs) {
    buttons.push(answer('Contact Us', 'ContactUs', () => navigation.push('help', {isSchool})))
  }
  Util.alert(title, message, buttons)
}

const styles = StyleSheet.create({
  area: {width: '100%', height: '100%', justifyContent: 'center'},
  right: {alignItems: 'flex-end', paddingRight: 15},
  left: {alignItems: 'flex-start', paddingLeft: 15},
  rightInner: {alignItems: 'flex-end'},
})
