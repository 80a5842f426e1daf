import type {ScreenProps} from '#/core/routes'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {NotSetUp} from '../NotSetUp'
import {BannerEditor} from './BannerEditor'

/**
 * Whether the admin may notify everybody. Only then can the banner also be sent as a notification. The stored privilege
 * is `true`, or a map if the admin may notify only some members. The argument `false` requests these stored values
 * instead of a list of keys.
 */
const readMayNotifyAll = async () => (await Database.fetchUserPrivileges(false))?.PushNotifications === true

/** Edits the message at the top of every member's home screen. `checkRefresh` reloads the home screen. */
export function SetHomeScreenBanner({route}: ScreenProps<'setBannerMessage'>) {
  const stored = useRead(() => Database.getHomescreenBanner(), [])
  const {value: mayNotifyAll = false} = useRead(readMayNotifyAll, [])

  if (stored.value) {
    return <BannerEditor stored={stored.value} mayNotifyAll={mayNotifyAll} onSaved={route?.params?.checkRefresh} />
  }
  return (
    <ScreenContainer title="Banner Message" wait={stored}>
      <NotSetUp missing="It looks like you don't yet have Banner Messages set up." />
    </ScreenContainer>
  )
}
