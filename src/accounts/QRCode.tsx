import {View} from 'react-native'
import Code from 'react-native-qrcode-svg'

type Props = {text: string; size: number}

/** The library refuses an empty text, but draws an empty segment. */
const empty = [{data: '', mode: 'byte'}] as unknown as string

/** A square that another phone reads the text from. */
export const QRCode = ({text, size}: Props) => (
  <View role="img" accessibilityLabel={`QR code: ${text}`}>
    <Code value={text || empty} size={size} quietZone={0.05 * size} />
  </View>
)
