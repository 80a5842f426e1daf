import {StyleSheet} from 'react-native'
import {truncate} from '#/core/text'
import {Glob} from '#/services/Glob'
import {FitText} from './FitText'
import {titleLayout} from './titleSize'

type Props = {
  text: string
  color: string
  /** The number of button slots beside the title. */
  slotsBeside?: number
}

const {width, height} = Glob.get('dimensions')
const screen = {width, height, isTall: Glob.deviceHasiPhoneXDimensions()}

/** The title of a bar, as wide as three button slots. */
export function BarTitle({text, color, slotsBeside = 2}: Props) {
  const {fontSize, numberOfLines} = titleLayout(text, 3 / (3 + slotsBeside), screen)
  return (
    <FitText
      accessibilityRole={text ? 'header' : undefined}
      numberOfLines={numberOfLines}
      style={[styles.title, {color, fontSize}]}
    >
      {truncate(text, 36).toUpperCase()}
    </FitText>
  )
}

const styles = StyleSheet.create({
  title: {flex: 3, marginHorizontal: 5, fontWeight: 'bold', textAlign: 'center'},
})
