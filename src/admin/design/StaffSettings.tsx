import {StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {FieldHeading} from '#/ui/FieldHeading'
import {InputBox} from '#/ui/InputBox'
import {OnOff} from '#/ui/SegmentedControl'
import {Text} from '#/ui/Text'
import {build} from '#build/build'
import {type ConfigEditorProps, ConfigSwitch} from './ConfigSwitch'

export type AppStoreLinks = {android?: string; ios?: string}

const buttonPurpose =
  "This shows up underneath 'Create account' and 'Log in'. The main purpose is to comply with Apple's Guideline 5.1.1(v) - Account Sign-In"
const designerPurpose = 'Only add this if an external person built this app (for example, Robin Hale)'
const defaultLinks = Glob.get('vantiloAppStoreLinks')

type Props = ConfigEditorProps & {links: AppStoreLinks; onChangeLinks: (changes: AppStoreLinks) => void}

/** Settings that only the platform's staff can change. */
export function StaffSettings({config, onChange, links, onChangeLinks}: Props) {
  const {welcomeScreenButton, appDesigner} = config
  const editing = {config, onChange}

  const phoneSwitch = (name: 'textMessagingEnabled' | 'phoneCallsEnabled', channel: string) => (
    <View style={styles.phoneSwitch}>
      <OnOff
        label={channel}
        on={channel}
        isOn={Boolean(config[name])}
        color={config.colors?.button}
        onChange={value => onChange({[name]: value})}
      />
    </View>
  )
  const storeLink = (header: string, store: keyof AppStoreLinks) => (
    <>
      <InputBox
        header={header}
        multiline
        keyboardType="url"
        value={links[store]}
        onChangeText={link => onChangeLinks({[store]: link})}
      />
      {links[store] === defaultLinks[store] ? (
        <Text style={styles.note}>
          <Text style={styles.bold}>Default app store link.</Text> If in The Lindenleaf App, it'll link to that.
          Otherwise, if in Vantilo K12, it'll link to that. Otherwise it'll just link to Vantilo.
        </Text>
      ) : null}
    </>
  )

  return (
    <View style={styles.all}>
      <View style={styles.divider} />
      <Text role="heading" aria-level={2} style={[styles.warning, styles.title]}>
        ↓ 🕶 Super Admins Only ↓
      </Text>
      <Text style={styles.warning}>
        Everything below is only visible to super admins.{'\n'}(Don't forget to save changes)
      </Text>
      <ConfigSwitch {...editing} name="chatEnabled" header="💬 Chat" />
      <ConfigSwitch
        {...editing}
        name="advancedComponentsEnabled"
        header="💡 Advanced Components"
        description="Data Feeds (Google Sheets), Embedded HTML, App Switcher buttons, Accordion Lists, and Link Lists."
      />
      <ConfigSwitch
        {...editing}
        name="granularSecurityEnabled"
        header="🔐 Granular Security & Permissions"
        description="If enabled, admins can lock account types, restrict portals by account type, limit the notification permissions for specific users, and restrict which account types can post/comment in Community portals."
      />
      <FieldHeading text="📞 Phone Communication" style={styles.heading} />
      {phoneSwitch('textMessagingEnabled', 'Texting')}
      {phoneSwitch('phoneCallsEnabled', 'Calling')}
      <ConfigSwitch {...editing} name="analyticsEnabled" header="📈 Analytics" />
      <ConfigSwitch {...editing} name="scheduledNotificationsEnabled" header="🕓 Scheduled Notifications" />
      <ConfigSwitch {...editing} name="commerceEnabled" header="🛒 Vantilo Payments" />
      <ConfigSwitch
        {...editing}
        name="commerceBillingEnabled"
        header="💵 Vantilo Billing"
        description="IMPORTANT: Don't enable this until the school has set up Vantilo Payments."
      />
      <FieldHeading
        text="🤝 QuickBooks Integration"
        description="As of Update #589 (July 21, 2025), this is now enabled by default for all apps that have Vantilo Billing enabled."
        style={styles.heading}
      />
      <ConfigSwitch {...editing} name="wrenfieldIntegrationEnabled" header="🤝 Wrenfield Integration" />
      <FieldHeading
        text="🤖 Vantilo AI (Beta)"
        description="As of Update #409 (September 9, 2024), this is now enabled by default for all apps, INCLUDING schools."
        style={styles.heading}
      />
      <InputBox
        header="Advanced Analytics Page"
        description={`Paste the public link of a dashboard about this app. It looks like this: ${build.exampleDashboardURL}`}
        multiline
        keyboardType="url"
        value={config.advancedAnalyticsLink}
        onChangeText={advancedAnalyticsLink => onChange({advancedAnalyticsLink})}
      />
      <InputBox
        header="Welcome Screen Button: Text"
        description={buttonPurpose}
        value={welcomeScreenButton?.text}
        onChangeText={text => onChange({welcomeScreenButton: {text}})}
      />
      <InputBox
        header="Welcome Screen Button: URL"
        description={buttonPurpose}
        keyboardType="url"
        value={welcomeScreenButton?.url}
        onChangeText={url => onChange({welcomeScreenButton: {url}})}
      />
      <InputBox
        header="App Designer's Name"
        description={designerPurpose}
        value={appDesigner?.name}
        onChangeText={name => onChange({appDesigner: {name}})}
      />
      <InputBox
        header="App Designer's Link"
        description={designerPurpose}
        keyboardType="url"
        value={appDesigner?.link}
        onChangeText={link => onChange({appDesigner: {link}})}
      />
      {storeLink('Link to Google Play (Android)', 'android')}
      {storeLink('Link to App Store (iOS)', 'ios')}
      <InputBox
        header="How'd the app creator discover Vantilo?"
        multiline
        value={config.sourceDiscoveredVantilo}
        onChangeText={sourceDiscoveredVantilo => onChange({sourceDiscoveredVantilo})}
      />
    </View>
  )
}

const red = Glob.get('dangerRed')

const styles = StyleSheet.create({
  all: {marginTop: 40, paddingBottom: 100},
  divider: {height: 6, marginBottom: 20, borderRadius: 3, backgroundColor: red},
  warning: {fontSize: 16, lineHeight: 22, textAlign: 'center', color: red},
  title: {marginBottom: 6, fontSize: 20, lineHeight: 26, fontWeight: 'bold'},
  heading: {marginTop: 20},
  phoneSwitch: {flexDirection: 'row', marginTop: 10},
  note: {marginTop: 6, color: Glob.get('gray')},
  bold: {fontWeight: 'bold'},
})
