import {showAlert} from '#/device/alert'

/** Says why, before the system asks. */
export const alertRequestPermissions = (message = 'This app collects this type of data to enable this feature.') =>
  new Promise<boolean>(resolve => {
    showAlert('', message, [
      {text: 'Deny', onPress: () => resolve(false)},
      {text: 'Accept', onPress: () => resolve(true)},
    ])
  })
