import {type ReactNode, use} from 'react'
import {ActivityIndicator, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {Glob} from '#/services/Glob'
import {BackgroundContext} from './background'
import {barButtonIconSize} from './barSizes'
import {barTextColor} from './barTextColor'
import {Icon} from './icons/Icon'
import {Touchable} from './Touchable'

type Props = {
  /** The button's place in the bar. "rightInner" is the place to the left of another button on the right. */
  position?: 'right' | 'left' | 'rightInner'
  /** Overrides the text colour of the app's bars. */
  color?: string
  style?: StyleProp<ViewStyle>
} & (
  | {
      type?: 'icon'
      /** The icon's id in `icons/catalogue.ts`. */
      data: {icon: string}
      /** Accessible name. */
      label: string
      onPress?: () => void
    }
  | {type: 'custom'; customContent: ReactNode; label?: string; onPress?: () => void}
  | {type: 'loading'}
)

const size = barButtonIconSize(Glob.get('dimensions').width)

/** The standard button that a screen passes to its bar. */
export function NavBarButton({position = 'right', color: customColor, style, ...button}: Props) {
  const color = barTextColor(use(BackgroundContext), customColor)
  const area = [styles.area, styles[position], style]

  if (button.type === 'loading') {
    return (
      <View style={area}>
        <ActivityIndicator color={color} accessibilityLabel="Loading" />
      </View>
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

const styles = StyleSheet.create({
  area: {width: '100%', height: '100%', justifyContent: 'center'},
  right: {alignItems: 'flex-end', paddingRight: 15},
  left: {alignItems: 'flex-start', paddingLeft: 15},
  rightInner: {alignItems: 'flex-end'},
})
