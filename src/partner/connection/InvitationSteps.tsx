import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {wrenfieldInvitationPage} from '#/core/wrenfieldPages'
import {Util} from '#/services/Util'
import {appColorOnWhite} from '#/ui/appColors'
import {Button} from '#/ui/Button'
import {palette} from '#/ui/palette'
import {blackOrWhiteOn} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {TitledCard} from '#/ui/TitledCard'
import {useNavigation} from '#/ui/useNavigation'
import {build} from '#build/build'

type Props = {schoolID?: string | number; onAccept: () => void}

/** Asks the admin to invite the platform's account to the school, and then to tap "Enable Integration". */
export function InvitationSteps({schoolID, onAccept}: Props) {
  const navigation = useNavigation()
  return (
    <>
      <TitledCard title="One More Step">
        <Text style={styles.text}>Authentication with Wrenfield was successful, but one more step is required.</Text>
        <Text style={styles.text}>
          To finish linking the two systems, log into Wrenfield and invite{' '}
          <Text style={[styles.text, {fontWeight: 'bold'}]}>{build.supportEmail}</Text> as an admin account.
        </Text>
      </TitledCard>
      <Step number={1} title="Watch Instructions">
        <Button
          text="Instructions"
          style={styles.button}
          onPress={() => navigation.push('webNav', {title: 'Invite Vantilo', url: build.wrenfieldInvitationVideoURL})}
        />
      </Step>
      {schoolID ? (
        <Step number={2} title="Invite Vantilo as an Admin">
          <Button
            text="Wrenfield"
            style={styles.button}
            onPress={() => Util.openURL(wrenfieldInvitationPage(schoolID))}
          />
        </Step>
      ) : null}
      <Step number={3} title="Complete & Link Platforms">
        <Button text="Enable Integration" style={styles.button} onPress={onAccept} />
      </Step>
    </>
  )
}

function Step({number, title, children}: {number: number; title: string; children: ReactNode}) {
  const backgroundColor = appColorOnWhite('#222')
  const badge = (
    <View style={[styles.badge, {backgroundColor}]}>
      <Text style={[styles.number, {color: blackOrWhiteOn(backgroundColor)}]}>{number}</Text>
    </View>
  )
  return (
    <TitledCard title={title} icon={badge}>
      {children}
    </TitledCard>
  )
}

const styles = StyleSheet.create({
  text: {fontSize: 16, lineHeight: 23, color: palette.textBody},
  badge: {width: 32, height: 32, borderRadius: 16, alignItems: 'center', justifyContent: 'center'},
  number: {fontSize: 16, fontWeight: 'bold'},
  button: {width: '100%', marginHorizontal: 0},
})
