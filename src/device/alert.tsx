import {Alert, type AlertButton, type AlertOptions} from 'react-native'

export type {AlertButton, AlertOptions}

/** The system's own dialog. */
export const showAlert = (title: string, message?: string, buttons?: AlertButton[], options?: AlertOptions) =>
  Alert.alert(title, message, buttons, options)

/** Only a browser needs a place to draw it. */
export const AlertHost = () => null
