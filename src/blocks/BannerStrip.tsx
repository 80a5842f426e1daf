import type {ReactNode} from 'react'
import {ScrollView, StyleSheet, View, type ViewStyle} from 'react-native'
import type {Banner} from '#/core/records'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {BackgroundContext} from '#/ui/background'
import {shadow} from '#/ui/Style'

const {width} = Glob.get('dimensions')

/** Keeps the message clear of the close button. */
export const messageInset: ViewStyle = {width: width - 60, alignSelf: 'center'}

type Props = {
  banner: Banner
  message: ReactNode
  /** A higher message scrolls. */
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
