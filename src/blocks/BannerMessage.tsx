import {useMemo} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'
import type {ButtonBlock, TextBlock} from '#/core/blocks'
import type {Navigation} from '#/core/routes'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {readableOn} from '#/ui/readable'
import {shadow} from '#/ui/Style'
import {ButtonView} from './button/ButtonView'
import {CloseBannerButton} from './CloseBannerButton'
import {ReadingContext} from './reading'
import {TextView} from './text/TextView'

/** The banner as it is stored. */
export type Banner = {
  active?: 'yes' | 'no'
  /** Older banners have only this. */
  text?: string
  textItem?: TextBlock
  type?: string
  backgroundColor?: string
  showButton?: boolean
  buttonItem?: ButtonBlock
}

type Props = Banner & {navigation: Navigation; onPressClose?: () => void}

/** A coloured strip with a short message to everybody and perhaps a button. */
export function BannerMessage({text, textItem, type = '', backgroundColor, navigation, onPressClose, ...props}: Props) {
  const color = backgroundColor ? readableOn(backgroundColor) : type === 'urgent' ? 'white' : 'black'
  const button = props.showButton && props.buttonItem
  const reading = useMemo(() => ({navigation}), [navigation])

  return (
    <ReadingContext value={reading}>
      <View
        style={[styles.strip, {backgroundColor: backgroundColor ?? Rex.getConfig()?.colors?.bannerMessage?.[type]}]}
      >
        <ScrollView
          style={[styles.message, {maxHeight: props.showButton ? 80 : 120}]}
          contentContainerStyle={styles.text}
        >
          <TextView item={textItem ?? {type: 'text', text, style: {textAlign: 'center', color}}} />
        </ScrollView>
        {button ? <ButtonView item={{...button, flat: true}} /> : null}
        <CloseBannerButton color={color} onPress={onPressClose} />
      </View>
    </ReadingContext>
  )
}

const styles = StyleSheet.create({
  strip: {width: '100%', alignItems: 'center', ...shadow(0.2, 10)},
  message: {flexGrow: 0, width: Glob.get('dimensions').width},
  // Keeps clear of the close button.
  text: {paddingVertical: 7, paddingHorizontal: 30},
})
