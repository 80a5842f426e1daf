import {type StyleProp, View, type ViewStyle} from 'react-native'
import {Lottie} from '#/ui/Lottie'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import animation from '#resources/animations/upload.json'

/** Where a picture or video will be once it is uploaded. */
export const Uploading = ({percent, style}: {percent: number; style: StyleProp<ViewStyle>}) => (
  <View style={{alignItems: 'center'}}>
    <Lottie source={animation} autoPlay style={style} />
    <Text style={Style.get('headerText')}>{percent}% uploaded...</Text>
  </View>
)
