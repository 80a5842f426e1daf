import {StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {Glob} from '#/services/Glob'
import {Confetti} from '#/ui/Confetti'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {Text} from '#/ui/Text'
import {CheckedIn} from './CheckedIn'
import {Scanner} from './Scanner'
import {useVisit} from './useVisit'

/** Checks in at a resort by its posted code, and counts the climbs. */
export function PlaceCheckin({navigation, route}: ScreenProps<'placecheckin'>) {
  const visit = useVisit(route?.params?.onCheckIn)
  const {mayScan, checkIn, hasConfetti} = visit

  const body = () => {
    if (mayScan === undefined) return <Note text="Requesting camera permission..." />
    if (!mayScan) return <Note text="Please enable camera permission in order to use this feature." />
    return checkIn ? <CheckedIn navigation={navigation} visit={visit} checkIn={checkIn} /> : <Scanner visit={visit} />
  }
  return (
    <ScreenFrame
      navigation={navigation}
      title="Slope Scanner"
      alert={visit.alert}
      setAlert={visit.setAlert}
      footer={checkIn && hasConfetti ? <Confetti count={200} origin={{x: width / 2, y: 0}} /> : null}
    >
      {body()}
    </ScreenFrame>
  )
}

const Note = ({text}: {text: string}) => (
  <View style={styles.note}>
    <Text style={styles.text}>{text}</Text>
  </View>
)

const {width} = Glob.get('dimensions')

const styles = StyleSheet.create({
  note: {flex: 1, alignItems: 'center', justifyContent: 'center', padding: 30},
  text: {fontSize: 17, textAlign: 'center'},
})
