import {useIsFocused} from '@react-navigation/native'
import {Camera, CameraView} from 'expo-camera'
import {StyleSheet} from 'react-native'

export type CodeScannerProps = {
  /** Called with the text of a QR code, repeatedly while the code is visible. If missing, no codes are read. */
  onScan?: (text: string) => void
}

export const scannerPermission = {
  granted: async () => (await Camera.getCameraPermissionsAsync()).granted,
  request: async () => (await Camera.requestCameraPermissionsAsync()).granted,
}

/**
 * Shows the picture of the back camera in the whole parent view and reads QR codes, while its screen is focused. Ask
 * for `scannerPermission` first.
 */
export const CodeScanner = ({onScan}: CodeScannerProps) =>
  useIsFocused() ? (
    <CameraView
      facing="back"
      barcodeScannerSettings={{barcodeTypes: ['qr']}}
      onBarcodeScanned={onScan && (({data}) => onScan(data))}
      style={StyleSheet.absoluteFill}
    />
  ) : null
