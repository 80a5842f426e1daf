/*
 * Builds the page around the message history, which receives everything above it, from the heading
 * to the help card, as its `top`. One live subscription supplies the credits, the history and the
 * saved phone numbers. Until its first value arrives, a loading or error view takes the place of
 * the buttons and cards. The bulk message button passes the current credits and numbers on as
 * route params, so the next screen has them before its own subscription delivers.
 */
import {StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {FoldingCard} from '#/ui/FoldingCard'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {useLive} from '#/ui/reading'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {SectionHeading} from '#/ui/SectionHeading'
import {Text} from '#/ui/Text'
import {useScreenView} from '#/ui/useScreenView'
import {build} from '#build/build'
import {MessageHistory} from '../sent/MessageHistory'
import {MessagingHeaderAnimation} from '../sent/MessagingHeaderAnimation'
import {MoreCredits} from './MoreCredits'
import {SignUpPhoneQuestionSetting} from './SignUpPhoneQuestionSetting'

/**
 * Takes the section first and returns the handler, so that nothing is logged while rendering. For
 * example, `logToggle('help')` gives a function that logs `touch_sendTextMessage_help`. The
 * handler takes no argument, so the event doesn't tell opening from closing.
 */
const logToggle = (section: 'settings' | 'help') => () => Analytics.logEvent(`touch_sendTextMessage_${section}`)

/** Text messages and automated calls: credits, settings and the history. */
export function TextsAndCalls({navigation}: ScreenProps<'textsAndCalls'>) {
  const account = useLive(show => Database.subscribeToTextsAndCalls(show), [])
  useScreenView('sendTextMessage')

  // The defaults cover both an account that is still loading and a loaded one that lacks a field.
  // `savedPhoneNumbers` has no default here, since `initialDraft` turns undefined into an empty
  // list.
  const {currentCredits: credits = 0, history = {}, savedPhoneNumbers} = account.value ?? {}
  // Undefined if the session holds no admin privileges, which hides the notification button just
  // as a missing privilege does.
  const maySendNotifications = Rex.getSessionMemory('adminPrivileges')?.includes('PushNotifications')
  // Needed because the defaults above make a waiting account look like one with 0 credits and no
  // messages. The history is therefore passed as undefined until this is true.
  const isLoaded = account.value !== undefined

  // The header animation stands outside the `isLoaded` condition, so it stays mounted when the
  // loading view gives way to the content.
  return (
    <ScreenFrame title="Texting & Calling">
      <MessageHistory
        history={isLoaded ? history : undefined}
        top={
          <>
            <MessagingHeaderAnimation />
            {isLoaded ? (
              <View>
                <SectionHeading style={styles.title}>Send messages that can't be missed</SectionHeading>
                <Text style={styles.line}>90% of text messages are opened within 3 minutes.</Text>
                <Button
                  text="Send Bulk Message"
                  icon="announcements"
                  onPress={() => navigation.push('sendTextsAndCalls', {credits, savedPhoneNumbers})}
                />
                {maySendNotifications ? (
                  <Button
                    text="Send Notification"
                    icon="send"
                    outline
                    onPress={() => navigation.push('sendPushNotification', {sendAsTextMessage: true})}
                  />
                ) : null}
                <Text style={styles.line}>
                  Phone Credits: <Text style={{fontWeight: 'bold'}}>{credits.toLocaleString()}</Text>
                </Text>
                <FoldingCard title="Settings" arrowDirection="right" onToggle={logToggle('settings')}>
                  <SignUpPhoneQuestionSetting />
                </FoldingCard>
                {/* On purpose, this card logs the same event as the help below. */}
                <MoreCredits onToggle={logToggle('help')} />
                <FoldingCard title="Help" arrowDirection="right" onToggle={logToggle('help')}>
                  <Text>
                    Being able to send text messages and automated phone calls is a powerful tool for communicating
                    critical information to your community members.
                  </Text>
                  <Button
                    text="Learn More"
                    icon={iconIDs['information-variant']}
                    small
                    onPress={() => navigation.push('webNav', {title: 'Learn More', url: build.textsAndCallsHelpURL})}
                  />
                </FoldingCard>
              </View>
            ) : (
              <LoadingOrErrorView wait={account} />
            )}
          </>
        }
      />
    </ScreenFrame>
  )
}

const styles = StyleSheet.create({
  title: {marginTop: 16, textAlign: 'center'},
  line: {marginVertical: 10, fontSize: 16, textAlign: 'center'},
})
