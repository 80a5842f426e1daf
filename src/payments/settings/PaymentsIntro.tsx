import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import {isDesktop} from '#/device/isDesktop'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {palette} from '#/ui/palette'
import {SectionHeading} from '#/ui/SectionHeading'
import {Text} from '#/ui/Text'
import {useBusy} from '#/ui/useBusy'
import {useNavigation} from '#/ui/useNavigation'
import {ZoomPicture} from '#/ui/ZoomPicture'
import {build} from '#build/build'
import {SetupGuideButton} from './SetupGuideButton'

type Props = {hasAccount: boolean; onConfigure: () => Promise<void>}

const {width, height} = Glob.get('dimensions')
const pictureWidth = Math.min(width, height, 0.6 * height)
const color = Glob.get('vantiloColor')

/** Introduces payments. Shown while the app's account can't take any yet. */
export function PaymentsIntro({hasAccount, onConfigure}: Props) {
  const navigation = useNavigation()
  const configuring = useBusy(onConfigure)
  return (
    <View style={styles.page}>
      <ZoomPicture
        source={Glob.get('commercePaymentsSchools')}
        accessibilityLabel="A school that takes payments in its app"
        style={{width: pictureWidth, height: 0.6755 * pictureWidth}}
      />
      <SectionHeading style={styles.heading}>Ready to start taking payments?</SectionHeading>
      <Text style={styles.text}>
        Vantilo Payments makes it super easy to accept payments online. Our tools help you add a secure payment system
        to your app, protecting sensitive information and offering flexible payment options.
      </Text>
      <Text style={styles.text}>
        Streamline transactions, reduce administrative burden, and provide an elegant payments solution for your whole
        community, all in Vantilo.
      </Text>
      <SetupGuideButton text="Read the setup guide" />
      <Button
        outline
        color={color}
        text="Watch an overview"
        icon={iconIDs['play-circle']}
        onPress={() =>
          navigation.push('webNav', {title: 'Vantilo Payments Overview', url: build.paymentsGuides.overviewVideo})
        }
      />
      <Text style={[styles.text, styles.invitation]}>
        {hasAccount
          ? 'Finish configuring'
          : "Vantilo uses Stripe for enterprise-grade, secure payment processing. When you're ready to get started, configure"}{' '}
        your Stripe account to start accepting payments:
      </Text>
      {configuring.isBusy ? (
        <ActivityIndicator size="large" color={color} accessibilityLabel="Connecting" style={styles.busy} />
      ) : (
        <>
          <Button
            color={color}
            text={hasAccount ? 'Finish setting up account' : 'Get started'}
            // Shows a pulsing dot at the button.
            showNotification
            style={styles.main}
            onPress={configuring.run}
          />
          <Button
            outline
            color={color}
            text="Talk with us"
            icon={iconIDs.headset}
            onPress={() => navigation.push('help', {isSchool: true})}
          />
          {isDesktop ? null : (
            <>
              <Text style={[styles.text, styles.note]}>
                Note: You can configure your account in the Android app if you want, but it's a bit easier to do on a
                computer:
              </Text>
              <Button
                outline
                color={color}
                text="Open app on computer"
                icon={iconIDs.monitor}
                onPress={openAppInBrowser}
              />
            </>
          )}
        </>
      )}
    </View>
  )
}

async function openAppInBrowser() {
  const {webLink} = await Database.fetchPrimaryMetaApp()
  if (!webLink) return Util.alert('No web version', 'Sorry, no web version available.')
  Util.alert(
    'Open on your computer',
    "Open the web version of your app in your phone's browser. Then, copy the page link and send it to your computer so you can navigate back to this commerce page from there.",
    [
      {text: 'Cancel', style: 'cancel'},
      {text: 'Open in Browser', onPress: () => Util.openURL(webLink)},
    ],
  )
}

const styles = StyleSheet.create({
  page: {alignItems: 'center'},
  heading: {color: palette.cardTitle},
  text: {marginTop: 10, marginBottom: 10, fontSize: 16, lineHeight: 23},
  invitation: {marginTop: 25},
  note: {marginTop: 25, fontSize: 14},
  main: {width: '100%', height: 64},
  busy: {marginVertical: 30},
})
