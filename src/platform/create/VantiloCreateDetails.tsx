/*
 * Takes the user from the form through building to the finished app. The answers are kept here and
 * go to `createApp` on submission; the state from `useCreateApp` then selects the view. If
 * creation ends without an app ID, the form returns with its answers intact and shows the error,
 * if there is one.
 */
import {useState} from 'react'
import {StyleSheet} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'
import {useAskBeforeLeaving} from '#/ui/useAskBeforeLeaving'
import {useEnterApp} from '../useEnterApp'
import {AppIsReady} from './AppIsReady'
import {BuildingApp} from './BuildingApp'
import {CreationBar} from './CreationBar'
import {NewAppForm} from './NewAppForm'
import {emptyApp, type NewApp} from './newApp'
import {useCreateApp} from './useCreateApp'

const isPlatform = Glob.get('appIsVantilo')
const primaryColor = Glob.get('primaryColor')

/** Users describe their new app here, and then it is built. */
export function VantiloCreateDetails({route}: ScreenProps<'vantiloCreateDetails'>) {
  // VantiloCreateType stores this key before it opens the screen. Reading it only once keeps the
  // type stable if another one is stored later.
  const [type] = useState(() => Glob.getCommunityType(Rex.getSessionMemory('newAppType')))
  // Kept from the first render, so that the question about the source stays in step with the
  // `source` that `emptyApp` filled in.
  const [isSignedIn] = useState(Rex.getLoginStatus)
  const [app, setApp] = useState(() => emptyApp(type, primaryColor, isPlatform, isSignedIn))
  const {createApp, isCreating, loadingText, finishedText, error, appID} = useCreateApp(type)
  const {open} = useEnterApp('replace', route?.params?.fullName)

  // Only a name or description counts as work to lose; the color and account types are filled in
  // from the start. The hook has to stay above the early returns, since hooks must run in the same
  // order on every render.
  useAskBeforeLeaving(!isCreating && !appID && Boolean(app.name || app.description))

  // Checked before `isCreating`, so a finished app takes precedence over the loading view.
  if (appID) {
    const join = () => {
      Analytics.logEvent('touch_vantiloCreateDetails_joinCreatedApp', {appID})
      open({key: appID})
    }
    return <AppIsReady text={finishedText} onJoin={join} />
  }
  if (isCreating) return <BuildingApp text={loadingText} />
  return (
    <ScreenContainer
      navbar={
        <CreationBar
          name={app.name}
          color={app.color || primaryColor}
          help="You're almost done! After this screen, the basic structure of your app will be finished."
        />
      }
      style={styles.body}
    >
      {error ? (
        <Text role="alert" style={styles.error}>
          {error}
        </Text>
      ) : null}
      <NewAppForm
        type={type}
        app={app}
        // The source is how the user discovered the platform.
        asksForSource={isPlatform && !isSignedIn}
        onChange={(fields: Partial<NewApp>) => setApp(previous => ({...previous, ...fields}))}
        onSubmit={() => createApp(app)}
      />
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  body: {paddingTop: 0},
  error: {marginTop: 20, fontSize: 16, color: '#F03738'},
})
