import {useIsFocused} from '@react-navigation/native'
import {Camera, CameraView} from 'expo-camera'
import {StyleSheet} from 'react-native'

export type CodeScannerProps = {
  /** Called with the text of each QR code in view, many times while it is there. Without it no codes are read. */
  onScan?: (text: string) => void
}

export const scannerPermission = {
  granted: async () => (await Camera.getCameraPermissionsAsync()).granted,
  request: async () => (await Camera.requestCameraPermissionsAsync()).granted,
}

/**
 * What the back camera sees, over the whole of its box, and the QR codes in it, while its screen is in front. Its
 * permission comes first.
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
