import {StyleSheet} from 'react-native'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {SectionHeading} from '#/ui/SectionHeading'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {useScreenView} from '#/ui/useScreenView'
import {Deployment} from './Deployment'
import {DirectoryVisibility} from './DirectoryVisibility'
import {EditionSettings} from './EditionSettings'
import {PhoneCredits} from './PhoneCredits'
import {Separator} from './Separator'
import {VantiloFees} from './VantiloFees'

/**
 * Tools for the platform's staff. A tile can lead other users here, too: they see an empty screen with a back button.
 */
export const SuperAdminDashboard = () =>
  Database.userIsSuperAdmin() ? (
    <ScreenContainer title="Super Admin Zone">
      <Dashboard />
    </ScreenContainer>
  ) : (
    <ScreenContainer />
  )

function Dashboard() {
  const total = useRead(() => Database.fetchTotalAppsCreated(), []).value
  const {full = '', nickname} = Rex.getConfig()?.names ?? {}
  const name = nickname || full
  useScreenView('superAdminDashboard')

  return (
    <>
      <Text style={styles.greeting}>
        Welcome to your administrative super <Text style={{fontStyle: 'italic'}}>duper</Text> powers 😎
      </Text>
      <Separator />
      <Text style={styles.greeting}>Total Vantilo Apps</Text>
      <Text style={styles.total}>{total?.toLocaleString() ?? 'Loading...'}</Text>
      <Separator />

      <SectionHeading style={styles.chapter}>{`${name} Settings`}</SectionHeading>
      <Text style={Style.get('subheaderText')}>View and edit the settings for {name}</Text>
      <DirectoryVisibility appName={full} />
      <PhoneCredits />
      <VantiloFees />
      <Separator />
      <EditionSettings />

      <SectionHeading style={styles.chapter}>Other Super Admin Tools</SectionHeading>
      <Text style={Style.get('subheaderText')}>
        Here are some more tools accessible to you as a super admin! These are unrelated to {name}.
      </Text>
      <Separator />
      <Deployment />
    </>
  )
}

const styles = StyleSheet.create({
  greeting: {fontSize: 16, textAlign: 'center'},
  total: {fontSize: 56, fontWeight: 'bold', textAlign: 'center'},
  chapter: {marginTop: 10, fontSize: 26},
})
