import dayjs from 'dayjs'
import {useEffect, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {deleteItem, getItem, setItem} from '#/device/secureStore'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'
import {headingColorOnWhite} from '#/ui/appColors'
import {Button} from '#/ui/Button'
import {palette} from '#/ui/palette'
import {useRead} from '#/ui/reading'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {Text} from '#/ui/Text'
import {roomInCode} from './codes'
import {ScanningView} from './ScanningView'

// Storage keys. They don't contain a user or an app, since the check-in belongs to the device.
const keys = {room: 'roomcheckinRoom', time: 'roomcheckinTime'}

type CheckIn = {room: string; time: string}

async function readCheckIn(): Promise<CheckIn | null> {
  const [room, time] = await Promise.all([getItem(keys.room), getItem(keys.time)])
  return room && time ? {room, time} : null
}

/**
 * Submits a check-in or check-out to the campus's Google Form, which is in the settings of the build. Without a
 * connection, the answers wait in the outbox. Errors aren't shown: members can't do anything about them.
 */
async function report(status: 'Checked in' | 'Checked out', room: string) {
  // Read here and not when the screen opens: a member may scan the code before their name has loaded.
  const {firstName = '', lastName = '', email = ''} = (await Database.fetchAllUserData().catch(() => null)) ?? {}
  const answers = [`${firstName} ${lastName}`, email, status, room]
  const url = Util.staticFormURL('room check-in', answers)
  await Database.sendToOutsideForm(url, {title: 'Room Check-in'}).catch(() => {})
}

/** Records who is in which room. Members check in by scanning a code in the room, and check out with a button. */
export function RoomCheckin() {
  const stored = useRead(() => readCheckIn().catch(() => null), [])
  const [now, setNow] = useState(Date.now)
  useEffect(() => {
    const clock = setInterval(() => setNow(Date.now()), 1000)
    return () => clearInterval(clock)
  }, [])

  const saveCheckIn = (checkIn: CheckIn | null) => {
    stored.setValue(checkIn)
    const {room, time} = checkIn ?? {}
    Promise.all([
      room ? setItem(keys.room, room) : deleteItem(keys.room),
      time ? setItem(keys.time, time) : deleteItem(keys.time),
    ]).catch(() => {})
  }
  const checkIn = (text: string) => {
    const room = roomInCode(text)
    if (!room) return false
    saveCheckIn({room, time: String(Date.now())})
    void report('Checked in', room)
    return true
  }
  const checkOut = ({room}: CheckIn) => {
    void report('Checked out', room)
    saveCheckIn(null)
  }

  const current = stored.value
  // Can be negative right after the check-in, since `now` is up to a second old. The text is empty then, as for 0.
  const seconds = current ? Math.floor((now - Number(current.time)) / 1000) : 0
  return (
    <ScreenFrame title="Room Check-in">
      {current ? (
        <View style={styles.column}>
          <Text style={[styles.welcome, {color: headingColorOnWhite()}]}>
            Welcome to{'\n'}
            {current.room}!
          </Text>
          <Text style={styles.stay}>
            You have been here for{'\n'}
            {Util.secondsToFriendlyString(seconds)}
          </Text>
          <Button text="Check Out" onPress={() => checkOut(current)} />
          <Text style={styles.since}>
            You checked in at {dayjs(Number(current.time)).format('hh:mm A')} on{' '}
            {dayjs(Number(current.time)).format('dddd, MMMM D')}
          </Text>
        </View>
      ) : (
        <ScanningView hint="Scan a room's QR code to check in." onCode={checkIn} isWaiting={stored.isLoading} />
      )}
    </ScreenFrame>
  )
}

const styles = StyleSheet.create({
  column: {flex: 1, alignItems: 'center', justifyContent: 'space-evenly', padding: 20},
  welcome: {fontSize: 40, fontWeight: 'bold', textAlign: 'center'},
  stay: {fontSize: 20, lineHeight: 28, textAlign: 'center'},
  since: {fontSize: 15, textAlign: 'center', color: palette.textSecondary},
})
