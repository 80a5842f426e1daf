import {View} from 'react-native'
import Code from 'react-native-qrcode-svg'

type Props = {text: string; size: number}

/** The library takes no empty text, but its parts. */
const empty = [{data: '', mode: 'byte'}] as unknown as string

/** A square that another phone reads the text from. */
export const QRCode = ({text, size}: Props) => (
  <View role="img" accessibilityLabel={`QR code: ${text}`}>
    <Code value={text || empty} size={size} quietZone={0.05 * size} />
  </View>
)
