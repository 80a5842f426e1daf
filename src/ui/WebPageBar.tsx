import type {ReactNode} from 'react'
import {StyleSheet, View, type ViewStyle} from 'react-native'
import {Glob} from '#/services/Glob'
import {BackButton} from './BackButton'
import {Bar, type BarLook, BarSlot} from './Bar'
import {BarTitle} from './BarTitle'
import {largeBarIconSize} from './barSizes'
import {Icon} from './icons/Icon'
import {Touchable} from './Touchable'

type BackProps = {onPressBackButton?: () => void}

export type ShareBarProps = BackProps & {onShare?: () => void}

export type WebPageBarProps = ShareBarProps & {
  webViewIsLoading?: boolean
  canGoBack?: boolean
  canGoForward?: boolean
  onPressGoBack?: () => void
  onPressGoForward?: () => void
}

const {fullWidth, height} = Glob.get('dimensions')

/** The bar of a web page. */
export function WebPageBar({text, color, barColor, canGoBack, canGoForward, ...props}: WebPageBarProps & BarLook) {
  const {onShare, webViewIsLoading, onPressGoBack, onPressGoForward} = props
  return (
    <>
      <BackBar text={text} color={color} barColor={barColor} {...props}>
        {webViewIsLoading ? (
          <View style={styles.hourglass} role="img" accessibilityLabel="Loading">
            <Icon set="FontAwesome" name="hourglass-3" size={24} color={color} />
          </View>
        ) : (
          <ShareButton style={styles.share} color={color} onPress={onShare} />
        )}
      </BackBar>
      {canGoBack || canGoForward ? (
        <View style={[styles.arrows, {backgroundColor: barColor}]}>
          <Arrow name="arrow-left" label="Previous page" color={color} isEnabled={canGoBack} onPress={onPressGoBack} />
          <Arrow
            name="arrow-right"
            label="Next page"
            color={color}
            isEnabled={canGoForward}
            onPress={onPressGoForward}
          />
        </View>
      ) : null}
    </>
  )
}

type ArrowProps = {name: string; label: string; color: string; isEnabled?: boolean; onPress?: () => void}

/** An arrow that can't be used is hidden but keeps its space. */
const Arrow = ({name, label, color, isEnabled, onPress}: ArrowProps) =>
  isEnabled ? (
    <Touchable style={styles.arrow} accessibilityLabel={label} onPress={onPress}>
      <Icon set="AntDesign" name={name} size={24} color={color} />
    </Touchable>
  ) : (
    <View style={styles.arrow} />
  )

/** The bar of content that can be shared. */
export const ShareBar = ({onShare, ...props}: ShareBarProps & BarLook) => (
  <BackBar {...props}>
    <ShareButton style={styles.shareBox} color={props.color} onPress={onShare} />
  </BackBar>
)

type BackBarProps = BarLook & BackProps & {children: ReactNode}

/** A bar with the back button, the title and one action. */
const BackBar = ({text, color, barColor, onPressBackButton, children}: BackBarProps) => (
  <Bar barColor={barColor}>
    <BarSlot>
      <BackButton onPress={onPressBackButton} color={color} />
    </BarSlot>
    <BarTitle text={text} color={color} />
    <View style={styles.right}>{children}</View>
  </Bar>
)

const ShareButton = ({style, color, onPress}: {style: ViewStyle; color: string; onPress?: () => void}) => (
  <Touchable style={style} accessibilityLabel="Share" onPress={onPress}>
    <Icon set="Feather" name="share" size={largeBarIconSize} color={color} />
  </Touchable>
)

const styles = StyleSheet.create({
  right: {flex: 1, height: '100%', alignItems: 'flex-end', justifyContent: 'center'},
  hourglass: {marginRight: 10},
  share: {height: '100%', paddingHorizontal: 10, justifyContent: 'center'},
  shareBox: {
    width: 0.05 * height,
    height: 0.05 * height,
    marginRight: 0.04 * fullWidth,
    alignItems: 'center',
    justifyContent: 'center',
  },
  arrows: {width: '100%', flexDirection: 'row', justifyContent: 'space-evenly'},
  arrow: {width: 0.16 * fullWidth, height: 0.05 * height, alignItems: 'center', justifyContent: 'center'},
})
