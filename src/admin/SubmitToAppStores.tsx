import {StyleSheet} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {toQueryString} from '#/core/toQueryString'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {Picture} from '#/ui/Picture'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'
import {build} from '#build/build'

/** Offers to publish the app in the app stores under its own name. */
export function SubmitToAppStores({navigation}: ScreenProps<'submitToAppStores'>) {
  // The signed-in admin's own record, to prefill the form.
  const {value: member} = useRead(Database.fetchAllUserData, [])

  const {names, descriptionLong = ''} = Rex.getConfig() ?? {}
  const appName = names?.full || 'your app'
  const openForm = () => {
    const {url, fields} = build.appStoreForm
    const answers = toQueryString({
      [fields.name]: appName,
      [fields.description]: descriptionLong,
      [fields.email]: member?.email ?? '',
      [fields.phoneNumber]: member?.phoneNumber ?? '',
    })
    navigation.push('webNav', {title: 'App Store Submission Form', url: `${url}?${answers}`})
  }

  return (
    <ScreenContainer title="Submit to App Stores">
      <Text style={styles.title}>Want your app listed on the iOS and Android app stores?</Text>
      <Picture
        source={Glob.get('demoOnAppStores')}
        alt="An app in two stores"
        resizeMode="contain"
        style={styles.picture}
      />
      <Text style={styles.text}>
        Currently, you can invite anyone to join {appName} from within Vantilo and Vantilo Web.
      </Text>
      <Text style={styles.text}>
        <Text style={styles.bold}>
          If you want custom branding, we can also list {appName} on the iOS and Android app stores
        </Text>{' '}
        as a standalone mobile app with its own name, app icon, screenshots, and description.
      </Text>
      <Text style={styles.text}>This would make {appName} discoverable by the billions app store users worldwide.</Text>
      <Text style={styles.text}>
        Normally, submitting an app to the app stores on your own is really complicated.{' '}
        <Text style={styles.bold}>We handle everything for you</Text>—app store submissions, compliance, software
        updates, communication with Apple & Google, etc.
      </Text>
      <Text style={styles.text}>This all-inclusive add-on service costs:</Text>
      <Text style={styles.price}>
        $325<Text style={styles.year}>/year</Text>
      </Text>
      <Text style={styles.text}>
        If you're interested, please take a few minutes to fill out our app store submission form:
      </Text>
      <Button text="Submission Form 🚀" color={Glob.get('vantiloColor')} onPress={openForm} />
      <Text style={[styles.text, styles.after]}>
        Once you've submitted that form, we will reach out to you within a couple of days about next steps, including a
        link for payment.
      </Text>
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  title: {fontSize: 22, fontWeight: 'bold', textAlign: 'center', marginTop: 6},
  picture: {width: '100%', height: 0.3 * Glob.get('dimensions').height, marginVertical: 14},
  text: {fontSize: 16, lineHeight: 23, marginBottom: 14},
  bold: {fontWeight: 'bold'},
  price: {fontSize: 38, fontWeight: 'bold', textAlign: 'center', marginBottom: 14, color: Glob.get('vantiloColor')},
  year: {fontSize: 18},
  after: {marginTop: 14},
})
