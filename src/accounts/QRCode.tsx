import {View} from 'react-native'
import Code from 'react-native-qrcode-svg'

type Props = {text: string; size: number}

/** The library rejects an empty text, but accepts an empty segment. */
const emptySegment = [{data: '', mode: 'byte'}] as unknown as string

/** A text as a QR code. */
export const QRCode = ({text, size}: Props) => (
  <View role="img" accessibilityLabel={`QR code: ${text}`}>
    <Code value={text || emptySegment} size={size} quietZone={0.05 * size} />
  </View>
)
