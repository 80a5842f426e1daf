import {StyleSheet} from 'react-native'
import {truncate} from '#/core/text'
import {Glob} from '#/services/Glob'
import {FitText} from './FitText'
import {titleSize} from './titleSize'

const screen = {width: Glob.get('dimensions').width, isTall: Glob.deviceHasiPhoneXDimensions()}

export const BarTitle = ({text, color}: {text: string; color: string}) => (
  <FitText accessibilityRole="header" style={[styles.title, {color, fontSize: titleSize(text.length, screen)}]}>
    {truncate(text, 36).toUpperCase()}
  </FitText>
)

const styles = StyleSheet.create({
  title: {flex: 3, marginHorizontal: 5, fontWeight: 'bold', textAlign: 'center'},
})
