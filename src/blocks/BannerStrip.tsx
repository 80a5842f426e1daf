import type {ReactNode} from 'react'
import {ScrollView, StyleSheet, View, type ViewStyle} from 'react-native'
import type {Banner} from '#/core/records'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {BackgroundContext} from '#/ui/background'
import {shadow} from '#/ui/Style'

const {width} = Glob.get('dimensions')

/** Width of the message. It leaves space for the close button. */
export const messageInset: ViewStyle = {width: width - 60, alignSelf: 'center'}

type Props = {
  banner: Banner
  message: ReactNode
  /** In points. A longer message can be scrolled. */
  maxHeight?: number
  children?: ReactNode
}

/** The coloured strip of a banner. `children` are its buttons. */
export function BannerStrip({banner, message, maxHeight = banner.showButton ? 80 : 120, children}: Props) {
  const backgroundColor = banner.backgroundColor ?? Rex.getConfig()?.colors?.bannerMessage?.[banner.type ?? '']

  return (
    <BackgroundContext value={backgroundColor}>
      <View style={[styles.strip, {backgroundColor}]}>
        <ScrollView
          style={[styles.message, {maxHeight}]}
          contentContainerStyle={styles.text}
          keyboardShouldPersistTaps="handled"
        >
          {message}
        </ScrollView>
        {children}
      </View>
    </BackgroundContext>
  )
}

const styles = StyleSheet.create({
  strip: {width: '100%', alignItems: 'center', ...shadow(0.2, 10)},
  message: {flexGrow: 0, width},
  text: {paddingVertical: 7},
})
