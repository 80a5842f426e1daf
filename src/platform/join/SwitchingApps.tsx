import {StyleSheet} from 'react-native'
import type {AppMetadata} from '#/core/records'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {useNavigation} from '#/ui/useNavigation'
import {useWhen} from '#/ui/useWhen'
import {useEnterApp} from '../useEnterApp'
import {DirectoryHeader} from './DirectoryHeader'

/** `fullName` is the user's name, if it was already entered. */
type Props = {app: AppMetadata & {key: string}; fullName?: string}

/**
 * Shown while an app opens:
 * - Members get the app's home screen, which replaces all other screens.
 * - For others, a screen for joining is pushed above this one. If they go back from there, they see this screen again,
 *   and can leave it with its button.
 */
export function SwitchingApps({app, fullName}: Props) {
  const navigation = useNavigation()
  const goBackAfterFailure = () => {
    if (navigation.isFocused()) navigation.goBack()
  }
  const {open} = useEnterApp('push', fullName, goBackAfterFailure)
  useWhen(app, open)

  return (
    <ScreenContainer
      isVantilo
      buttonColor="white"
      header={<DirectoryHeader title="Switching apps..." />}
      outerStyle={styles.screen}
    >
      <Button text="Done" style={styles.done} textStyle={styles.doneText} onPress={() => navigation.goBack()} />
    </ScreenContainer>
  )
}

const primaryColor = Glob.get('primaryColor')

const styles = StyleSheet.create({
  screen: {backgroundColor: primaryColor},
  done: {marginTop: 0.65 * Glob.get('dimensions').height, backgroundColor: 'white'},
  doneText: {fontWeight: 'bold', color: primaryColor},
})
