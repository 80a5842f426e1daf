import {StyleSheet, View} from 'react-native'
import type {GlobalConfig} from '#/core/records'
import {truncate} from '#/core/text'
import {Glob} from '#/services/Glob'
import {useTextBackdrop, useTextColorStyle} from '#/ui/background'
import {FitText} from '#/ui/FitText'
import {Icon} from '#/ui/icons/Icon'
import {visibleColorOn} from '#/ui/readable'
import {shadow} from '#/ui/Style'
import {Touchable} from '#/ui/Touchable'

type Props = {
  title?: string
  icon?: string
  iconURL?: string
  /** The app's configuration, for shape and colours. */
  config: GlobalConfig | null
  /** For tiles that aren't screens, such as "New Screen". */
  dark?: boolean
  disabled?: boolean
  onPress?: () => void
  onPressIn?: () => void
  onLongPress?: () => void
}

/** A tile with the icon and the name of a screen. */
export function Tile({title = '', icon, iconURL, config, dark, disabled, ...pressHandlers}: Props) {
  const isSquare = config?.portalShape === 'square'
  const {width, height} = isSquare ? square : round
  const textColor = useTextColorStyle()
  const backdrop = useTextBackdrop()
  const contentColor = dark ? 'white' : visibleColorOn(config?.colors?.portal, config?.colors?.background)
  const caption = (
    <View style={isSquare ? styles.captionInside : [styles.captionBelow, dark && styles.faint]}>
      <FitText
        numberOfLines={2}
        style={[styles.text, dark && styles.bold, isSquare ? {color: contentColor} : [textColor, backdrop]]}
      >
        {truncate(title, 30).toUpperCase()}
      </FitText>
    </View>
  )

  return (
    <Touchable activeOpacity={0.7} delayPressIn={0} disabled={disabled} style={styles.tile} {...pressHandlers}>
      <View
        style={[
          styles.body,
          isSquare ? styles.square : styles.round,
          {width, height, backgroundColor: config?.colors?.portal},
          dark && styles.dark,
        ]}
      >
        <View style={styles.icon}>
          <Icon icon={icon} iconURL={iconURL} size={height * (isSquare ? 0.3 : 0.45)} color={contentColor} />
        </View>
        {isSquare ? caption : null}
      </View>
      {isSquare ? null : caption}
    </Touchable>
  )
}

const screen = Glob.get('dimensions')
const isTablet = Glob.deviceHasTabletDimensions()
const isTall = Glob.deviceHasiPhoneXDimensions()

const sizeOf = (factor: number) => ({
  width: factor * 0.278 * screen.width * (isTablet ? 0.8 : 1),
  height: factor * 0.154 * screen.height * (isTall ? 0.8 : 1),
})
const round = sizeOf(1)
const square = sizeOf(1.5)

const styles = StyleSheet.create({
  tile: {flexShrink: 1},
  body: {alignItems: 'center', paddingBottom: 0.03 * screen.height, ...shadow(0.3, 7)},
  round: {
    justifyContent: 'center',
    marginHorizontal: 0.05 * screen.width,
    marginBottom: 0.05 * screen.width,
    borderRadius: 0.179 * screen.width,
  },
  // Shrinks on small phones, where three rows don't fit.
  square: {flexShrink: 1, justifyContent: 'flex-start', borderRadius: 0.05 * screen.width},
  dark: {justifyContent: 'center', backgroundColor: 'black', opacity: 0.7},
  icon: {flex: 1, justifyContent: 'center', top: 0.015 * screen.height},
  captionInside: {height: 40, width: 0.9 * square.width, justifyContent: 'center'},
  captionBelow: {
    width: 1.15 * round.width,
    alignSelf: 'center',
    marginTop: -0.012 * screen.height,
    marginBottom: 0.012 * screen.height,
  },
  faint: {opacity: 0.8},
  text: {fontSize: 0.032 * screen.width * (isTablet ? 0.7 : 1), fontWeight: '500', textAlign: 'center'},
  bold: {fontWeight: 'bold'},
})
