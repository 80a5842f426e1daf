import {useEffect, useState} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {FitText} from '#/ui/FitText'
import {asTextOnWhite} from '#/ui/readable'
import {shadow} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {TouchableLink} from '#/ui/TouchableLink'
import {build} from '#build/build'
import {platformBrandOf} from './brand'
import {WelcomeScene} from './WelcomeScene'

const {height, width} = Glob.get('dimensions')
const vantiloColor = Glob.get('vantiloColor')
const primaryColor = Glob.get('primaryColor')

/** The first screen while no app is chosen: users join an app or make one. */
export function VantiloWelcome({navigation}: ScreenProps<'vantiloWelcome'>) {
  const [loggedInEmail, setLoggedInEmail] = useState<string>()
  const metaApp = Rex.getMetaApp()
  const brand = platformBrandOf(build.slug)
  const color = brand ? vantiloColor : primaryColor
  const isCampus = build.slug === 'davevarazarer'

  useEffect(() => {
    Analytics.setUserProperties({standaloneAppSlug: build.slug, appVersion: Glob.get('appVersionFull')})
    Analytics.logEvent('view_vantiloWelcome')
  }, [])

  return (
    <View style={styles.screen}>
      {brand ? <WelcomeScene /> : null}

      <View style={[styles.top, {justifyContent: brand ? 'flex-end' : 'flex-start'}]}>
        {brand ? (
          <>
            <Image
              source={brand.logo}
              alt={build.name}
              resizeMode="contain"
              style={[styles.logo, {height: brand.logoHeight}]}
            />
            <Text style={[styles.tagline, brand.taglineStyle]}>{brand.tagline}</Text>
            {brand.BelowTagline ? <brand.BelowTagline /> : null}
          </>
        ) : metaApp ? (
          <View style={styles.edition}>
            <Image source={{uri: metaApp.logo}} resizeMode="contain" style={styles.editionLogo} />
            {metaApp.title ? <FitText style={styles.editionTitle}>{metaApp.title}</FitText> : null}
            {metaApp.shortDescription ? (
              <FitText style={styles.editionDescription}>{metaApp.shortDescription}</FitText>
            ) : null}
          </View>
        ) : null}
      </View>

      <View style={[styles.bottom, {justifyContent: metaApp ? 'space-evenly' : 'flex-start'}]}>
        <Button
          text={brand?.joinText ?? (metaApp ? 'Join' : 'join an app')}
          onPress={() => navigation.push('vantiloJoin')}
          color={color}
          style={[styles.button, {marginTop: brand?.BelowTagline ? 10 : 40}]}
          textStyle={styles.buttonText}
        />
        {brand?.textBelowJoin ? <Text style={styles.belowJoin}>{brand.textBelowJoin}</Text> : null}
        {metaApp || isCampus ? null : (
          <Button
            text="make an app"
            onPress={() => navigation.push('vantiloCreateType')}
            color="#ffffff"
            style={[styles.button, {marginTop: 20}]}
            textStyle={[styles.buttonText, {color: vantiloColor}]}
          />
        )}
        {build.slug !== 'vantilo' ? null : loggedInEmail ? (
          <Text style={[styles.account, {color: asTextOnWhite('#aaa')}]}>You're logged in as {loggedInEmail}.</Text>
        ) : (
          <TouchableLink
            type="button"
            text="Log into your account."
            textStyle={[styles.account, {color: vantiloColor, fontWeight: 'bold'}]}
            onPress={() => navigation.push('vantiloLogin', {setLoggedInEmail})}
          />
        )}
        {brand ? null : (
          <Text style={styles.powered}>
            Powered by Vantilo{'\n'}
            <Text style={{fontWeight: 'normal'}}>{build.shortWebAddress}</Text>
          </Text>
        )}
      </View>
      {brand ? <View style={styles.sceneRoom} /> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: 'white', alignItems: 'center', justifyContent: 'space-evenly'},
  top: {flexGrow: 1, alignItems: 'center'},
  logo: {width: 0.8 * width, tintColor: vantiloColor},
  tagline: {color: vantiloColor, marginHorizontal: 40},
  edition: {width, height: 0.5 * height, justifyContent: 'flex-end', alignItems: 'center'},
  editionLogo: {width: '80%', height: '80%'},
  editionTitle: {fontSize: 36, fontWeight: '500', color: primaryColor, textAlign: 'center', marginHorizontal: 20},
  editionDescription: {fontSize: 18, color: primaryColor, textAlign: 'center', marginHorizontal: 20},
  bottom: {width: '100%', alignItems: 'center'},
  // Keeps the animation visible. On small phones, only this space shrinks.
  sceneRoom: {height: 0.4 * height, flexShrink: 1},
  button: {height: 80, ...shadow(0.2, 10)},
  buttonText: {fontSize: 30, fontWeight: '500'},
  belowJoin: {fontSize: 16, color: vantiloColor},
  account: {marginTop: 15},
  powered: {
    fontSize: 16,
    fontWeight: 'bold',
    color: primaryColor,
    textAlign: 'center',
    opacity: 0.7,
    marginTop: 0.1 * height,
    marginBottom: 30,
  },
})
