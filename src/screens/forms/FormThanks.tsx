import {useEffect, useState} from 'react'
import {StyleSheet} from 'react-native'
import type {Navigation, PortalParams} from '#/core/routes'
import {viewerIsDemo} from '#/people/viewerIsDemo'
import {Button} from '#/ui/Button'
import {NavBar} from '#/ui/NavBar'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'
import {EditScreenButton} from '../EditScreenButton'

type Props = {
  navigation: Navigation
  params?: Partial<PortalParams>
  title: string
  mayEdit: boolean
  message?: string
  /** Begins anew, where the form may be answered more than once. */
  answerAgain?: () => void
  /** Until then the answers may still have to come back. */
  isThrough: boolean
}

/** How long the thanks may run ahead of the answers, in ms. */
const patience = 5000
const late = "Your answers haven't arrived yet. Please leave the app open until there is a connection."

/** What a form says once it was submitted. */
export function FormThanks({navigation, params, title, mayEdit, message, answerAgain, isThrough}: Props) {
  const thanks = message || 'Your response has been recorded. Thanks for submitting this form.'
  const [isLate, setIsLate] = useState(false)
  useEffect(() => {
    const timer = setTimeout(setIsLate, patience, true)
    return () => clearTimeout(timer)
  }, [])
  const settings = mayEdit ? (
    <EditScreenButton navigation={navigation} params={params} event="touch_form_settingsButton" />
  ) : null
  return (
    <ScreenContainer
      navbar={<NavBar navigation={navigation} text={title} RightButtonSecondary={settings} />}
      style={styles.body}
    >
      <Text style={styles.text}>{isLate && !isThrough ? late : viewerIsDemo() ? `DEMO:\n\n${thanks}` : thanks}</Text>
      {answerAgain ? (
        <Button
          text="Submit Another Response"
          asleep={!isThrough}
          style={styles.again}
          textStyle={{fontWeight: 'bold'}}
          onPress={answerAgain}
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
