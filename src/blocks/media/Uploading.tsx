import {type StyleProp, View, type ViewStyle} from 'react-native'
import {Lottie} from '#/ui/Lottie'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import animation from '#resources/animations/upload.json'

/** Placeholder for an image or a video that is being uploaded. */
export const Uploading = ({percent, style}: {percent: number; style: StyleProp<ViewStyle>}) => (
  <View style={{alignItems: 'center'}}>
    <Lottie source={animation} autoPlay style={style} />
    <Text style={Style.get('headerText')}>{percent}% uploaded...</Text>
  </View>
)
