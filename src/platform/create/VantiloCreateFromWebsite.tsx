/*
 * Turns the address of a website into an app on a single screen. The address comes from the URL
 * parameters or the input box, and `start` passes it to `createApp`. From then on the state of
 * `useCreateAppFromWebsite` drives the view: progress and loading text while it works, an error
 * above the button if it fails, and the finished text with a button to join once there is an app
 * ID.
 */
import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {CircularProgress} from '#/ui/CircularProgress'
import {Confetti} from '#/ui/Confetti'
import {InputBox} from '#/ui/InputBox'
import {NavBar} from '#/ui/NavBar'
import {Picture} from '#/ui/Picture'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {shadow} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {useScreenView} from '#/ui/useScreenView'
import {useEnterApp} from '../useEnterApp'
import {useCreateAppFromWebsite} from './useCreateAppFromWebsite'

/**
 * Read once at load. They place the origin of the confetti: on a screen of 390 by 840, it is at x
 * 195 and y 560.
 */
const {width, height} = Glob.get('dimensions')
const vantiloColor = Glob.get('vantiloColor')
/** A website builder may link to this screen with the URL of the user's website. */
const {url, utm_source} = Glob.get('urlParams')
/**
 * Switches the logo and the introduction. The Zarn logo keeps its own colors, while the other one
 * is tinted.
 */
const isFromZarn = utm_source === 'zarn'

/** Creates an app from an organization's website. */
export function VantiloCreateFromWebsite({route}: ScreenProps<'vantiloCreateFromWebsite'>) {
  // VantiloCreateType passes both parameters, but the screen also works without them. It then has
  // no navigation bar and uses the general wording in the introduction.
  const {fullName, communityTypeName} = route?.params ?? {}
  // The URL parameter only fills in the box. The user can still edit it, and nothing is created
  // before `start` runs.
  const [website, setWebsite] = useState(url ?? '')
  const {createApp, isLoading, progress, error, appID, loadingText, finishedText} = useCreateAppFromWebsite()
  const {open} = useEnterApp('replace', fullName)

  // The details hold the address from the URL parameters, not what the user types into the box.
  useScreenView('vantiloCreateFromWebsite', {details: {utm_source, url}})

  // Both the button and the keyboard's go key call this. The key bypasses the button's
  // `isIncomplete`, so the empty address has to be caught here.
  const start = () => {
    if (website) createApp(website)
  }
  // Reachable only from the view that is rendered when `appID` is set.
  const join = () => {
    Analytics.logEvent('touch_vantiloCreateFromWebsite_openApp', {appID})
    open({key: appID})
  }

  // The type's name is already a word for use within a sentence: 'school' gives "Enter the website
  // of your school." An empty or absent name gives the general wording.
  const introduction = isFromZarn
    ? 'Ready to turn your Zarn site into a mobile app?\nVantilo AI will make your first draft for you in about 2 minutes.'
    : `Enter the website of your ${communityTypeName || 'business, organization, or community'}.\nVantilo AI will make you a mobile app in about 2 minutes.`

  return (
    <ScreenContainer
      navbar={Boolean(communityTypeName) && <NavBar backgroundColor="white" buttonColor={vantiloColor} />}
      footer={appID ? <Confetti origin={{x: width / 2, y: (2 / 3) * height}} /> : null}
      style={styles.body}
    >
      <Picture
        source={Glob.get(isFromZarn ? 'vantiloZarnLogoImage' : 'vantiloLogoImage')}
        alt="Vantilo"
        resizeMode="contain"
        style={[styles.logo, !isFromZarn && {tintColor: vantiloColor}]}
      />
      {appID ? (
        <>
          <Text role="heading" style={styles.ready}>
            Your app is ready! 🎉
          </Text>
          <Text style={styles.text}>{finishedText}</Text>
          <MainButton text="Join my app" onPress={join} />
        </>
      ) : (
        <>
          <InputBox
            flexibleWidth
            placeholder="yourwebsite.com"
            keyboardType="url"
            returnKeyType="go"
            value={website}
            onChangeText={setWebsite}
            onSubmitEditing={start}
          />
          {error ? (
            <Text role="alert" style={styles.error}>
              {error}
            </Text>
          ) : null}
          {isLoading ? (
            <View style={styles.progress}>
              <CircularProgress small value={progress} color={progress < 100 ? vantiloColor : palette.green} />
            </View>
          ) : null}
          <Text style={styles.text}>{isLoading ? loadingText : introduction}</Text>
          {isLoading ? null : <MainButton text="Make my app" isIncomplete={!website} onPress={start} />}
        </>
      )}
    </ScreenContainer>
  )
}

/**
 * Shared by the views before and after creation, so that both main buttons look the same. Only the
 * first one passes `isIncomplete`, while the address is empty.
 */
const MainButton = (props: {text: string; isIncomplete?: boolean; onPress: () => void}) => (
  <Button {...props} color={vantiloColor} style={styles.button} textStyle={styles.label} />
)

const styles = StyleSheet.create({
  body: {paddingTop: 100, paddingHorizontal: 25, alignItems: 'center'},
  logo: {width: '80%', height: 80, marginBottom: 40},
  ready: {fontSize: 24, fontWeight: '500'},
  text: {marginTop: 20, fontSize: 16, textAlign: 'center', color: asTextOnWhite('#888')},
  error: {marginTop: 5, color: Glob.get('vantiloRed')},
  progress: {marginTop: 20},
  button: {marginTop: 40, ...shadow(0.2, 10)},
  label: {fontSize: 24, fontWeight: '500', color: 'white'},
})
