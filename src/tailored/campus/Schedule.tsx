import {StyleSheet} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {Glob} from '#/services/Glob'
import {School} from '#/services/School'
import {Picture} from '#/ui/Picture'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {useOpened} from '#/ui/useOpened'

/** The campus's day, as one picture. */
export function Schedule({navigation}: ScreenProps<'schedule'>) {
  useOpened('schedule')
  const image = School.get('schedule image')
  return (
    <ScreenContainer navigation={navigation} title="Schedule" style={styles.body}>
      {image ? <Picture source={image} alt="Schedule" resizeMode="contain" style={styles.picture} /> : null}
    </ScreenContainer>
  )
}

const {width, height} = Glob.get('dimensions')

const styles = StyleSheet.create({
  body: {paddingHorizontal: 0, paddingTop: 0, paddingBottom: 0, alignItems: 'center'},
  picture: {width: 0.952 * width, height: 0.909 * height},
})
