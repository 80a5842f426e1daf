import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {openPortal} from '#/ui/openPortal'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {screenInCode} from './codes'
import {ScanningView} from './ScanningView'

/** Scans a QR code, such as one on a poster, and opens the screen that it names. */
export function QRScanner({navigation}: ScreenProps<'qrscanner'>) {
  const open = (data: string) => {
    Analytics.logEvent('action_qrscanner_qrCodeScanned', {data})
    const screen = screenInCode(data)
    if (!screen || !isRoute(screen)) {
      Analytics.logEvent('error_qrscanner_qrCodeInvalid')
      return false
    }
    const {type: portalType, navName} = screen
    openPortal(navigation, {portalType, navName, txtName: `${portalType}: ${navName}`})
    return true
  }
  // Built-in screens ("native") have a route of their own. The others share the route of their type.
  const isRoute = ({type, navName}: {type: string; navName: string}) =>
    navigation.getState().routeNames.some(name => name === (type === 'native' ? navName : type))

  return (
    <ScreenFrame title="QR Scanner">
      <ScanningView hint="Scan a posted QR code to interact with it." onCode={open} />
    </ScreenFrame>
  )
}
