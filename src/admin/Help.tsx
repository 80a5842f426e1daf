import {StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import {fullName} from '#/core/names'
import type {ScreenProps} from '#/core/routes'
import {toQueryString} from '#/core/toQueryString'
import {WebPage} from '#/device/WebPage'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {useDialog} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {Lottie} from '#/ui/Lottie'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {build} from '#build/build'
import picture from '#resources/animations/help.json'

const {width, height} = Glob.get('dimensions')

/** Ways to contact the platform's support. */
export function Help({navigation, route}: ScreenProps<'help'>) {
  const showDialog = useDialog()
  const isSchool = route?.params?.isSchool
  const {value: member} = useRead(Database.fetchAllUserData, [])

  const schedule = () => {
    Analytics.logEvent('touch_help_scheduleCall')
    const query = toQueryString({
      hide_event_type_details: '1',
      hide_gdpr_banner: '1',
      primary_color: '5b59d6',
      name: fullName(member),
      email: member?.email ?? '',
      // Prefills the page's first custom question.
      a1: Rex.getConfig()?.names?.full ?? '',
    })
    showDialog({
      title: 'Schedule a Video Call',
      message: 'Select any time open on the calendar below to schedule a video call with us.',
      customView: <WebPage url={`${build.schedulingURL}?${query}`} hasPhoneUserAgent style={styles.calendar} />,
      confirm: {text: 'Close'},
    })
  }

  const message = () => {
    Analytics.logEvent('touch_help_chatMessage')
    const showsContactName = true
    Util.startChatWithSuperAdmin(navigation, showsContactName)
  }

  return (
    <ScreenContainer title="Contact Support">
      <Lottie source={picture} autoPlay style={styles.picture} />
      <Text style={[Style.get('headerText'), styles.header]}>Need some extra help?</Text>
      <Text style={styles.line}>Don't panic!</Text>
      <Text style={styles.line}>
        We believe in <Text style={styles.insanely}>insanely</Text> good customer service.
      </Text>
      <Text style={styles.line}>
        We welcome you to get in touch with us directly about any question or concern, no matter how small.
      </Text>
      <View style={styles.buttons}>
        {isSchool ? (
          <Button text="Schedule a Video Call" icon="calendar" onPress={schedule} />
        ) : (
          <Button text="Message Us" icon={iconIDs['message-text-outline']} onPress={message} />
        )}
        <Button text="Email Us" type="email" outline options={{emailAddress: build.supportEmail}} />
        {isSchool ? (
          <>
            <Button text="Call Our CEO" type="call" outline options={{phoneNumber: build.supportPhoneNumber}} />
            <Text style={styles.note}>(Please leave a voicemail if he doesn't answer)</Text>
          </>
        ) : null}
      </View>
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  picture: {height: height / 3.8},
  header: {marginVertical: 10},
  line: {fontSize: 16, lineHeight: 22, marginBottom: 10},
  insanely: {fontWeight: 'bold'},
  calendar: {width: 0.8 * width, height: 0.6 * height, alignSelf: 'center'},
  buttons: {marginTop: 14},
  note: {textAlign: 'center', fontSize: 14, color: Glob.get('gray')},
})
