import {ScrollView, StyleSheet, View} from 'react-native'
import {CodeScanner} from '#/device/CodeScanner'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {Dropdown} from '#/ui/Dropdown'
import {Icon} from '#/ui/icons/Icon'
import {StatusMessage} from '#/ui/StatusMessage'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {builtInResorts} from './resorts'
import type {ResortVisit} from './useResortVisit'

const items = Object.values(builtInResorts)
  .map(({ID = '', Name = ''}) => ({value: ID, text: Name}))
  .sort((a, b) => a.text.localeCompare(b.text))

type Props = {visit: ResortVisit; isPicking: boolean; setIsPicking: (isPicking: boolean) => void}

/** Shown before a check-in: the camera, and a list of resorts for users who find no code. */
export function Scanner({visit: {isOnline, isInvalid, scan}, isPicking, setIsPicking}: Props) {
  return (
    <View style={styles.screen}>
      <CodeScanner onScan={scan} />
      <View style={styles.backdrop} />
      <ScrollView contentContainerStyle={styles.content}>
        {isOnline ? null : (
          <StatusMessage
            type="warning"
            message="You're not connected to the internet. Don't worry, you can still check in offline."
            style={styles.status}
          />
        )}
        <View style={styles.middle}>
          <Icon
            set="Ionicons"
            name="scan"
            size={isPicking ? 100 : Math.min(260, height / 3)}
            color={isInvalid ? 'red' : 'white'}
          />
          <Text style={[styles.hint, isPicking && styles.small]}>Scan a resort's QR code to check in.</Text>
        </View>
        {isPicking ? (
          <View style={[Style.get('card'), styles.card]}>
            <Dropdown
              header="Select a resort to check in:"
              items={items}
              startOpen
              onSelect={id => {
                setIsPicking(false)
                // Passes the text that the resort's QR code contains. `true` marks a manual check-in, which is accepted
                // even right after a scan.
                scan(`{"placeID": ${JSON.stringify(id)}}`, true)
              }}
            />
          </View>
        ) : (
          <View style={styles.foot}>
            <Text style={styles.question}>Don't see a QR code?</Text>
            <Button
              small
              text="Check In Manually"
              onPress={() => {
                if (isOnline) Analytics.logEvent('touch_placeCheckIn_manualCheckIn')
                setIsPicking(true)
              }}
            />
          </View>
        )}
      </ScrollView>
    </View>
  )
}

const {height} = Glob.get('dimensions')

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: 'black'},
  // Keeps the text readable on any camera image.
  backdrop: {position: 'absolute', inset: 0, backgroundColor: 'rgba(0, 0, 0, 0.35)', pointerEvents: 'none'},
  content: {flexGrow: 1, alignItems: 'center'},
  status: {margin: 15},
  middle: {flexGrow: 1, alignItems: 'center', justifyContent: 'center'},
  hint: {width: 240, fontSize: 24, textAlign: 'center', color: 'white'},
  small: {fontSize: 16},
  card: {width: '92%', minHeight: 330, marginBottom: 20},
  foot: {alignItems: 'center', marginBottom: 40},
  question: {fontSize: 17, color: 'white', marginBottom: 8},
})
