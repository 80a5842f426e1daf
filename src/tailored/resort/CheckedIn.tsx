import type {ReactNode} from 'react'
import {ActivityIndicator, ScrollView, StyleSheet, View} from 'react-native'
import {ButtonView} from '#/blocks/button/ButtonView'
import {iconIDs} from '#/core/icons'
import {fullName} from '#/core/names'
import {CodeScanner} from '#/device/CodeScanner'
import {Glob} from '#/services/Glob'
import {headingColorOnWhite} from '#/ui/appColors'
import {Button} from '#/ui/Button'
import {Icon} from '#/ui/icons/Icon'
import {LinkedText} from '#/ui/LinkedText'
import {palette} from '#/ui/palette'
import {StatusMessage} from '#/ui/StatusMessage'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {useBusy} from '#/ui/useBusy'
import {useNavigation} from '#/ui/useNavigation'
import {build} from '#build/build'
import {DigitalID} from './DigitalID'
import {builtInResorts, type Resort} from './resorts'
import {Snow} from './Snow'
import {formatCheckInTime} from './skiDay'
import type {ResortVisit} from './useResortVisit'

type Props = {visit: ResortVisit; checkIn: NonNullable<ResortVisit['checkIn']>}

const statusColors: Record<string, {color: string; backgroundColor: string} | undefined> = {
  Open: {color: '#15803d', backgroundColor: '#bbf7d0'},
  Restricted: {color: '#c2410c', backgroundColor: '#ffedd5'},
  Closed: {color: palette.red, backgroundColor: '#fee2e2'},
}
const unknownStatus = {color: '#787878', backgroundColor: '#e6e6e6'}

/**
 * Shown after a check-in: information about the resort, and a scanner for the QR codes at which a lap (a climb) starts
 * and finishes.
 */
export function CheckedIn({visit, checkIn: {resort, time}}: Props) {
  const {isOnline, isPassholder, member, unsentCheckIns, checkOut} = visit
  const {color, backgroundColor} = statusColors[resort.RidgecombeStatus ?? ''] ?? unknownStatus
  const name = fullName(member)
  return (
    <View style={styles.screen}>
      {isOnline ? <LapScanner visit={visit} /> : null}
      <ScrollView contentContainerStyle={styles.content}>
        <Snow />
        <StatusMessage
          type={isPassholder ? 'success' : 'info'}
          message={`${isPassholder || !name ? 'Checked' : `${name} checked`} in at ${formatCheckInTime(time)}`}
        />
        {isOnline ? (
          <>
            {resort.RidgecombeStatus || resort.StatusDetails ? (
              <Card title="Mountain Status" style={{backgroundColor}}>
                <Text style={[styles.status, {color}]}>{resort.RidgecombeStatus}</Text>
                <LinkedText text={resort.StatusDetails ?? ''} style={styles.text} />
                {resort.LastUpdated ? (
                  <Text style={styles.note}>Status last updated on {resort.LastUpdated}</Text>
                ) : null}
              </Card>
            ) : null}
            <ResortCards resort={resort} color={color} />
            {isPassholder ? <Pass name={name} email={member?.email} /> : <Offer />}
          </>
        ) : (
          <Card title={`✅ ${resort.Name || 'Checked In Offline'}`}>
            <Text style={[styles.text, {color}]}>
              You checked checked in offline at <Text style={styles.bold}>{resort.Name || 'this resort'}</Text>. Once
              you get internet, open this screen again in order to sync your data.
            </Text>
          </Card>
        )}
        <Button small flat text="Check Out" onPress={checkOut} />
        {unsentCheckIns.length > 0 ? (
          <Card title="Offline Check-ins to Sync">
            <Text style={[styles.text, {color}]}>
              These check-in logs will be synced once you get internet:{'\n\n'}
              {unsentCheckIns
                .map(([id, time]) => `${builtInResorts[id]?.Name ?? 'Unknown Resort'} – ${formatCheckInTime(time)}`)
                .join('\n')}
            </Text>
          </Card>
        ) : null}
        {isOnline ? null : <InternetButton onPress={visit.checkInternet} />}
      </ScrollView>
    </View>
  )
}

function LapScanner({visit: {lapStart, isInvalid: isCodeInvalid, scan}}: {visit: ResortVisit}) {
  return (
    <View style={styles.camera}>
      <CodeScanner onScan={scan} />
      <View style={styles.backdrop} />
      <Icon set="Ionicons" name="scan" size={90} color={isCodeInvalid ? 'red' : 'white'} />
      {lapStart ? (
        <View style={styles.lap}>
          <Text style={[styles.hint, styles.bold]}>
            Your lap is in progress{lapStart.RouteName ? ` on ${lapStart.RouteName}` : ''}
          </Text>
          <Text style={styles.hint}>
            Scan the QR code at the top of this route to finish & log your vertical gain 🏆
          </Text>
        </View>
      ) : (
        <Text style={styles.hint}>Scan a slope's QR code to start a lap 🏔️</Text>
      )}
    </View>
  )
}

type ResortCardsProps = {resort: Resort; color: string}

/** Texts about the resort from the organisation's spreadsheet. Any of them may be missing. */
const ResortCards = ({resort: {PoliciesOverview, Screen, Promotions}, color}: ResortCardsProps) => (
  <>
    {PoliciesOverview || Screen ? (
      <Card title="Policies">
        {PoliciesOverview ? <Text style={[styles.text, {color}]}>{PoliciesOverview}</Text> : null}
        {Screen ? (
          <ButtonView
            item={{
              type: 'button_nav',
              title: 'Full Policies & Info',
              portal: Screen,
              small: true,
              flat: true,
              color,
            }}
          />
        ) : null}
      </Card>
    ) : null}
    {Promotions ? (
      <Card title="Passholder Benefits">
        <Text style={[styles.text, {color}]}>{Promotions}</Text>
      </Card>
    ) : null}
  </>
)

export const Pass = ({name, email}: {name?: string; email?: string}) => (
  <DigitalID
    name="Passholder"
    subtitle={name}
    email={email}
    bottomText="This pass is valid for uphill skiing on all mountains affiliated with Ridgecombe."
    image={Glob.get('ridgecombeLogoBadge')}
    color="#55b9c6"
  />
)

function Offer() {
  const navigation = useNavigation()
  return (
    <View style={Style.get('card')}>
      <Text style={styles.text}>
        Purchase the multi-mountain uphill pass to gain access to 12+ resorts across Harwold.
      </Text>
      <Button
        small
        flat
        text="Join Now"
        onPress={() => navigation.push('webNav', {title: 'Join Now', url: build.passPurchaseURL})}
      />
    </View>
  )
}

const Card = ({title, style, children}: {title: string; style?: object; children: ReactNode}) => (
  <View style={[Style.get('card'), style]}>
    <Text role="heading" style={[styles.title, {color: headingColorOnWhite()}]}>
      {title}
    </Text>
    {children}
  </View>
)

function InternetButton({onPress}: {onPress: () => Promise<void>}) {
  const {isBusy, run} = useBusy(onPress)
  if (isBusy) return <ActivityIndicator size="large" color="gray" accessibilityLabel="Loading" />
  return <Button small flat outline text="Check Internet" icon={iconIDs['wifi-sync']} onPress={run} />
}

const {height} = Glob.get('dimensions')

const styles = StyleSheet.create({
  screen: {flex: 1},
  camera: {
    minHeight: height / 3,
    paddingVertical: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'black',
  },
  backdrop: {position: 'absolute', inset: 0, backgroundColor: 'rgba(0, 0, 0, 0.35)', pointerEvents: 'none'},
  lap: {width: '90%', marginTop: 8, padding: 10, borderRadius: 10, backgroundColor: 'rgba(0, 0, 0, 0.6)'},
  hint: {marginTop: 4, fontSize: 15, textAlign: 'center', color: 'white'},
  content: {alignItems: 'center', padding: 16, paddingBottom: 60},
  title: {fontSize: 19, fontWeight: 'bold', marginBottom: 8},
  status: {fontSize: 24, fontWeight: 'bold', marginBottom: 6},
  text: {fontSize: 15, lineHeight: 21},
  note: {marginTop: 8, fontSize: 13, color: palette.textBody},
  bold: {fontWeight: 'bold'},
})
