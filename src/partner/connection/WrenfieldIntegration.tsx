import {useState} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {useTaglineFont} from '#/device/tagline'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Confetti} from '#/ui/Confetti'
import {NavBar} from '#/ui/NavBar'
import {palette} from '#/ui/palette'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'
import {useBusy} from '#/ui/useBusy'
import {useScreenView} from '#/ui/useScreenView'
import {WFLogoIcon} from '#/ui/WFLogoIcon'
import {Connected} from './Connected'
import {Credentials} from './Credentials'
import {enableIntegration} from './enableIntegration'
import {InvitationSteps} from './InvitationSteps'

const {width, height} = Glob.get('dimensions')

/**
 * Connects the app to its school at Wrenfield: the admin signs in, and then invites the platform's account. Once the
 * app is connected, this screen shows the connection's only setting.
 */
export function WrenfieldIntegration({route}: ScreenProps<'wrenfieldIntegration'>) {
  const connection = useRead(Database.wfCheckIntegrationStatus, [])
  const [hasConfetti, setHasConfetti] = useState(false)
  const tagline = useTaglineFont()
  useScreenView('wfIntegration')

  const {status, schoolID} = connection.value ?? {}
  const notifyOpener = () => route?.params?.checkWFIntegrationStatus?.()
  const showStatus = (reply: NonNullable<typeof connection.value>) => {
    connection.setValue(reply)
    if (reply.status === 'CONNECTED') setHasConfetti(true)
  }

  const recheckStatus = () => {
    // `refetch` alone wouldn't start the confetti. So it is only called if this request fails: it tries once more, and
    // shows an error if that fails, too.
    Database.wfCheckIntegrationStatus().then(showStatus, connection.refetch)
    notifyOpener()
  }
  const accept = useBusy(async () => {
    const reply = await enableIntegration()
    if (reply) showStatus(reply)
    if (reply?.status === 'CONNECTED') notifyOpener()
  })

  if (accept.isBusy || connection.isLoading) return <Accepting />
  return (
    <ScreenContainer
      // A new key for each step makes the next one start at the top.
      key={status}
      title="WF Integration"
      wait={connection}
      outerStyle={styles.ground}
      footer={hasConfetti ? <Confetti origin={{x: width / 2, y: height}} /> : null}
    >
      <View style={styles.brand}>
        <Image
          source={Glob.get('vantiloWFLogoImage')}
          resizeMode="contain"
          accessibilityLabel="Vantilo and Wrenfield"
          style={styles.logo}
        />
        <Text style={[styles.tagline, {fontFamily: tagline}]}>A Whole School Solution</Text>
      </View>
      {status === 'CONNECTED' ? (
        <Connected />
      ) : status === 'NO_INVITATION_ACCEPTED' ? (
        <InvitationSteps schoolID={schoolID} onAccept={accept.run} />
      ) : (
        <Credentials onStatusChange={recheckStatus} />
      )}
    </ScreenContainer>
  )
}

/** Shown while the invitation is being accepted, and while the connection's status is loading. */
const Accepting = () => (
  <View style={[styles.ground, {flex: 1}]}>
    <NavBar text="WF Integration" />
    <View role="status" style={styles.accepting}>
      <WFLogoIcon spinning size={40} color={palette.textPrimary} />
      <Text style={styles.acceptingText}>Accepting invitation...</Text>
    </View>
  </View>
)

const styles = StyleSheet.create({
  ground: {backgroundColor: '#F8F9FD'},
  brand: {alignItems: 'center', marginBottom: 16},
  logo: {width: 0.7 * width, height: 0.35 * width},
  tagline: {fontSize: 28, textAlign: 'center', color: palette.textPrimary},
  accepting: {flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16},
  acceptingText: {fontSize: 18, color: palette.textBody},
})
