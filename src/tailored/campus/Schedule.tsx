import {StyleSheet} from 'react-native'
import {Glob} from '#/services/Glob'
import {School} from '#/services/School'
import {Picture} from '#/ui/Picture'
import {ScreenContainer} from '#/ui/ScreenContainer'

/** The campus's daily schedule, as an image. */
export function Schedule() {
  const image = School.get('schedule image')
  return (
    <ScreenContainer title="Schedule" style={styles.body}>
      {image ? <Picture source={image} alt="Schedule" resizeMode="contain" style={styles.picture} /> : null}
    </ScreenContainer>
  )
}

const {width, height} = Glob.get('dimensions')

const styles = StyleSheet.create({
  body: {paddingHorizontal: 0, paddingTop: 0, paddingBottom: 0, alignItems: 'center'},
  picture: {width: 0.952 * width, height: 0.909 * height},
})
