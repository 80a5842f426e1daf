import {Alert, type AlertButton, type AlertOptions} from 'react-native'

export type {AlertButton, AlertOptions}

/** The system's own dialog. */
export const showAlert = (title: string, message?: string, buttons?: AlertButton[], options?: AlertOptions) =>
  Alert.alert(title, message, buttons, options)

/** Only a browser has to draw the dialog itself. */
export const AlertHost = () => null
