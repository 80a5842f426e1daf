import {showAlert} from '#/device/alert'

/** Explains why a permission is needed, before the system's own dialog asks for it. */
export const alertRequestPermissions = (message = 'This app collects this type of data to enable this feature.') =>
  new Promise<boolean>(resolve => {
    showAlert('', message, [
      {text: 'Deny', onPress: () => resolve(false)},
      {text: 'Accept', onPress: () => resolve(true)},
    ])
  })
