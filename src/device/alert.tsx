import {Alert, type AlertButton, type AlertOptions} from 'react-native'

export type {AlertButton, AlertOptions}

/** Shows the system's alert dialog. */
export const showAlert = (title: string, message?: string, buttons?: AlertButton[], options?: AlertOptions) =>
  Alert.alert(title, message, buttons, options)

/** Needed only in browsers, where the app renders alerts itself. */
export const AlertHost = () => null
