import {StyleSheet} from 'react-native'
import type {PortalParams} from '#/core/routes'
import {isAppStoreReviewer} from '#/people/isAppStoreReviewer'
import {Button} from '#/ui/Button'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {ScreenSettingsButton} from '../ScreenSettingsButton'
import {Thanks} from './Thanks'

type Props = {
  params?: Partial<PortalParams>
  title: string
  mayEdit: boolean
  message?: string
  /** Starts another response. Undefined if the form doesn't offer that. */
  onAnswerAgain?: () => void
  /** False while answers are still being sent. */
  isDelivered: boolean
}

/** The confirmation after a form was submitted. */
export function FormThanks({params, title, mayEdit, message, onAnswerAgain, isDelivered}: Props) {
  const thanks = message || 'Your response has been recorded. Thanks for submitting this form.'
  const settings = mayEdit ? <ScreenSettingsButton params={params} event="touch_form_settingsButton" /> : null
  return (
    <ScreenContainer title={title} RightButtonSecondary={settings} style={styles.body}>
      <Thanks
        text={isAppStoreReviewer() ? `DEMO:\n\n${thanks}` : thanks}
        isDelivered={isDelivered}
        style={styles.text}
      />
      {onAnswerAgain ? (
        <Button
          text="Submit Another Response"
          style={styles.again}
          textStyle={{fontWeight: 'bold'}}
          onPress={onAnswerAgain}
        />
      ) : null}
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  body: {alignItems: 'center'},
  text: {fontSize: 18, textAlign: 'center'},
  again: {marginTop: 40},
})
