import {useEffect} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {useBottomInset} from '#/device/insets'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {BackButton} from '#/ui/BackButton'
import {BackgroundImage} from '#/ui/BackgroundImage'
import {useTextBackdrop, useTextColor, useTextColorStyle} from '#/ui/background'
import {barHeight, statusBarPadding} from '#/ui/barSizes'
import {FitText} from '#/ui/FitText'
import {preloadScreen} from '#/ui/screenPreloads'
import {Text} from '#/ui/Text'
import {useAppPictureURL} from '#/ui/useAppPictureURL'
import {build} from '#build/build'
import {signUpInputs} from './signUp/signUpInputs'
import {useShowsBackButton} from './useShowsBackButton'
import {WelcomeButtons} from './WelcomeButtons'

/** The first screen of an app for people who aren't members yet. */
export function Welcome({navigation, route}: ScreenProps<'welcome'>) {
  const logo = useAppPictureURL('logo')
  const background = useAppPictureURL('background')
  const canGoBack = useShowsBackButton()
  const paddingBottom = useBottomInset()
  const {colors, names} = Rex.getConfig() ?? {}

  // Somebody else may use this device next, so what was typed into the sign-up form is discarded.
  useEffect(() => navigation.addListener('focus', () => signUpInputs.clear()), [navigation])
  useEffect(() => {
    Analytics.logEvent('view_welcome')
    Analytics.setUserProperties({standaloneAppSlug: build.slug, appVersion: Glob.get('appVersionFull')})
    for (const screen of ['pickAccountType', 'signup', 'login']) preloadScreen(screen)
  }, [])

  return (
    <BackgroundImage
      source={background == null ? background : {uri: background}}
      style={{flex: 1, paddingBottom, backgroundColor: colors?.background}}
    >
      <View style={{flex: 0.2}} />
      {canGoBack ? (
        <>
          <View style={{flex: 0.5}} />
          <Back />
        </>
      ) : null}
      <View style={[styles.block, {flex: logo ? 1 : 3}]}>
        {build.showsWelcomeTitle ? <Title name={names?.nickname} isAlone={!logo} /> : null}
      </View>
      {logo ? (
        <View style={[styles.block, {flex: 2}]}>
          <Image source={{uri: logo}} alt="" resizeMode="contain" style={styles.logo} />
        </View>
      ) : null}
      <WelcomeButtons fullName={route?.params?.fullName} canGoBack={canGoBack} />
    </BackgroundImage>
  )
}

function Back() {
  const backdrop = useTextBackdrop()
  return (
    <View style={[styles.back, backdrop && [backdrop, styles.backOnPicture]]}>
      <BackButton color={useTextColor()} />
    </View>
  )
}

function Title({name = '', isAlone}: {name?: string; isAlone: boolean}) {
  const textStyle = useTextColorStyle()
  const isLarge = isAlone && name.length < 16
  return (
    <>
      <Text style={[textStyle, {fontSize: isAlone ? 24 : 16}]}>Welcome to</Text>
      <FitText
        role="heading"
        numberOfLines={isLarge ? 1 : 2}
        style={[styles.name, textStyle, {fontSize: isLarge ? Math.min(60, 0.17 * width) : 32}]}
      >
        {name}
      </FitText>
    </>
  )
}

const {width, height} = Glob.get('dimensions')
const logoSize = Glob.deviceHasTabletDimensions() ? 0.2 * height : 0.5 * width

const styles = StyleSheet.create({
  // At the same position as the back button of the next screens.
  back: {position: 'absolute', top: statusBarPadding, width: '100%', height: barHeight - statusBarPadding},
  backOnPicture: {left: 6, width: 48, alignSelf: 'auto', paddingHorizontal: 0, borderRadius: 24},
  block: {alignItems: 'center', justifyContent: 'center'},
  name: {width: width - 30, textAlign: 'center', fontWeight: '500'},
  logo: {width: logoSize, height: logoSize},
})
