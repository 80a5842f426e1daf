import {StyleSheet} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {Glob} from '#/services/Glob'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {QRCode} from './QRCode'

const {width, height} = Glob.get('dimensions')

/** Shows a text as a QR code for another phone to scan, with the caller's content above and below. */
export function DisplayQRCode({route}: ScreenProps<'displayQRCode'>) {
  const {title = 'QR Code', qrCode = '', TopContent, BottomContent} = route?.params ?? {}

  return (
    <ScreenContainer title={title} style={styles.column}>
      {TopContent}
      <QRCode text={qrCode} size={Math.min(0.9 * width, 0.7 * height)} />
      {BottomContent}
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({column: {width: 0.9 * width, paddingHorizontal: 0, alignItems: 'center'}})
