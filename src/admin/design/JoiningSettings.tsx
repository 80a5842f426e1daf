import {StyleSheet} from 'react-native'
import type {PhoneQuestion} from '#/data/accountFields'
import {PhoneQuestionChoice} from '#/people/PhoneQuestionChoice'
import {FieldHeading} from '#/ui/FieldHeading'
import {InputBox} from '#/ui/InputBox'
import {SettingSwitch} from '#/ui/SettingSwitch'
import {WFLogoIcon} from '#/ui/WFLogoIcon'
import {build} from '#build/build'
import {type ConfigEditorProps, ConfigSwitch} from './ConfigSwitch'

type Props = ConfigEditorProps & {
  /** Undefined while it is loading. */
  phoneQuestion?: PhoneQuestion
  onChangePhoneQuestion: (phone: PhoneQuestion) => void
}

/** The settings for new members and visitors. */
export const JoiningSettings = ({config, onChange, phoneQuestion, onChangePhoneQuestion}: Props) => (
  <>
    <FieldHeading text="Ask Users for Phone Numbers?" style={styles.heading} />
    <PhoneQuestionChoice value={phoneQuestion} onChange={onChangePhoneQuestion} />
    {config.wrenfieldIntegrationEnabled ? (
      <SettingSwitch
        header="Wrenfield SSO"
        mark={<WFLogoIcon size={11} color={config.colors?.text} />}
        description='Enable a "Sign in with Wrenfield" option for new members joining your app.'
        on="Enabled"
        color={config.colors?.button}
        value={!config.wrenfieldConfig?.ssoDisabled}
        onChange={isOn => onChange({wrenfieldConfig: {ssoDisabled: !isOn}})}
      />
    ) : null}
    <ConfigSwitch
      config={config}
      onChange={onChange}
      name="publicPagesEnabled"
      header="Advanced: Enable Public Web Pages?"
      description={`If you enable this, then when your app is viewed on the web (${build.webURL}), you'll be able to share a link to any screen as a public web page.`}
    />
    <InputBox
      header="Advanced: Terms of Service URL"
      description={`If you have a specific "Terms of Service" page you want users to agree to when they join your app (in addition to Vantilo's Terms of Service), you can link it here.`}
      keyboardType="url"
      value={config.termsOfServiceLink}
      onChangeText={termsOfServiceLink => onChange({termsOfServiceLink})}
    />
  </>
)

const styles = StyleSheet.create({
  heading: {marginTop: 30, marginBottom: 6},
})
