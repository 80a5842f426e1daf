import {useIsFocused} from '@react-navigation/native'
import {useEffect} from 'react'
import {ActivityIndicator, Image, StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {isSchoolConnected} from '#/people/connectedSchool'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {BackButton} from '#/ui/BackButton'
import {Backdrop} from '#/ui/Backdrop'
import {Button} from '#/ui/Button'
import {FitText} from '#/ui/FitText'
import {useInk} from '#/ui/ground'
import {useRead} from '#/ui/reading'
import {Text} from '#/ui/Text'
import {useAppPicture} from '#/ui/useAppPicture'
import {build} from '#build/build'
import {fetchOfferedTypes, joinAs} from './offeredTypes'

/** The front door of an app, for people who aren't its members yet. */
export function Welcome({navigation, route}: ScreenProps<'welcome'>) {
  const fullName = route?.params?.fullName
  const types = useRead(fetchOfferedTypes, [])
  const invitations = useRead(() => Database.checkIfPendingUserInvitationsExist(), [])
  const partner = useRead(isSchoolConnected, [])
  const logo = useAppPicture('logo')
  const background = useAppPicture('background')
  // Who comes back to it may have signed in meanwhile.
  useIsFocused()

  useEffect(() => {
    Analytics.logEvent('view_welcome')
    Analytics.setUserProperties({standaloneAppSlug: build.slug, appVersion: Glob.get('appVersionFull')})
  }, [])

  const {colors, names, welcomeScreenButton: link, ...config} = Rex.getConfig() ?? {}
  const color = colors?.button || Glob.get('vantiloColor')
  const isSignedIn = Rex.getLoginStatus()
  // Nobody is kept out because this question failed.
  const isInvited = invitations.value === true
  const showsPartner = config.wrenfieldIntegrationEnabled && !config.wrenfieldConfig?.ssoDisabled && partner.value

  const join = () => {
    Analytics.logEvent(isSignedIn || isInvited ? 'touch_welcome_join' : 'touch_welcome_createAccount')
    const [type, ...others] = types.value ?? []
    const only = others.length === 0 ? type : undefined
    if (isInvited && !isSignedIn) navigation.push('joinWithInvitationCode', {fullName, accountType: only})
    else if (only) joinAs(only, {fullName}, navigation.push)
    else navigation.push('pickAccountType', {fullName})
  }

  return (
    <Backdrop
      source={background == null ? background : {uri: background}}
      style={[styles.screen, {backgroundColor: colors?.background}]}
    >
      <View style={{flex: 0.2}} />
      {Glob.get('appIsVantilolike') && navigation.canGoBack() ? (
        <View style={styles.back}>
          <Back onPress={navigation.goBack} />
        </View>
      ) : null}
      <View style={[styles.block, {flex: logo ? 1 : 3}]}>
        {build.showsWelcomeTitle ? <Title name={names?.nickname} isAlone={!logo} /> : null}
      </View>
      {logo ? (
        <View style={[styles.block, {flex: 2}]}>
          <Image source={{uri: logo}} alt="" resizeMode="contain" style={styles.logo} />
        </View>
      ) : null}
      <View style={[styles.block, {flex: showsPartner ? 1.5 : 1}]}>
        {invitations.isLoading ? (
          <ActivityIndicator size="large" color="white" accessibilityLabel="Loading" />
        ) : (
          <>
            {showsPartner ? (
              <Button
                text={'Sign in with\nWrenfield'}
                multiline
                icon="wrenfield-logo-circle"
                color="white"
                textStyle={[styles.partner, {color}]}
                style={{paddingHorizontal: 0}}
                onPress={() => {
                  Analytics.logEvent('touch_welcome_signInWithWF')
                  navigation.push('login', {sso: 'wrenfield'})
                }}
              />
            ) : null}
            <Button
              text={isSignedIn || isInvited ? 'Join' : 'Create account'}
              color="white"
              textStyle={[styles.bold, {color}]}
              onPress={join}
            />
            {isSignedIn || isInvited ? null : (
              <Button
                text="Log in"
                color={color}
                textStyle={styles.bold}
                onPress={() => {
                  Analytics.logEvent('touch_welcome_logIn')
                  navigation.push('login')
                }}
              />
            )}
            {link?.text && link.url ? (
              <Button
                text={link.text}
                small
                flat
                color="white"
                textStyle={[styles.bold, {color}]}
                onPress={() => navigation.push('webNav', {title: link.text ?? '', url: link.url ?? ''})}
              />
            ) : null}
          </>
        )}
      </View>
    </Backdrop>
  )
}

const Back = ({onPress}: {onPress: () => void}) => <BackButton onPress={onPress} color={useInk()} />

function Title({name, isAlone}: {name?: string; isAlone: boolean}) {
  const color = useInk()
  const isLarge = isAlone && (name ?? '').length < 16
  return (
    <View style={styles.title}>
      <Text style={[styles.welcome, {color, fontSize: isAlone ? 24 : 16}]}>Welcome to</Text>
      <FitText role="heading" style={[styles.name, {color, fontSize: isLarge ? Math.min(60, 0.17 * width) : 32}]}>
        {name}
      </FitText>
    </View>
  )
}

const {width, height} = Glob.get('dimensions')
const logoSize = Glob.deviceHasTabletDimensions() ? 0.2 * height : 0.5 * width

const styles = StyleSheet.create({
  screen: {flex: 1, alignItems: 'center', justifyContent: 'space-evenly'},
  back: {flex: 0.5, width: '100%'},
  block: {width: '100%', alignItems: 'center', justifyContent: 'center'},
  title: {width: '100%', paddingHorizontal: 15},
  welcome: {textAlign: 'center'},
  name: {textAlign: 'center', fontWeight: '500'},
  logo: {width: logoSize, height: logoSize},
  bold: {fontWeight: 'bold'},
  partner: {fontWeight: 'bold', fontSize: 18},
})
