import dayjs from 'dayjs'
import {StyleSheet} from 'react-native'
import {fullName} from '#/core/names'
import type {ScreenProps} from '#/core/routes'
import {Database} from '#/services/Database'
import {Button} from '#/ui/Button'
import {palette} from '#/ui/palette'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {StatusMessage} from '#/ui/StatusMessage'
import {Pass} from './CheckedIn'
import {Snow, screenHeightBelowBar} from './Snow'
import {findCheckIn} from './stored'

/** The member's pass, with their current check-in. */
export function Passport({navigation}: ScreenProps<'passport'>) {
  const member = useRead(Database.fetchAllUserData, [])
  const stored = useRead<{name: string; time: string} | null>(() => findCheckIn().catch(() => null), [])

  const {name: resort, time} = stored.value ?? {}
  const isCheckedIn = Boolean(resort && time)
  const name = fullName(member.value)
  return (
    <ScreenContainer title="My Ridgecombe Pass" wait={[member, stored]} style={styles.body}>
      <Snow />
      <StatusMessage
        type={isCheckedIn ? 'success' : 'error'}
        message={
          isCheckedIn
            ? `${name} checked in at ${resort} on ${dayjs(Number(time)).format('dddd, MMMM D, h:mm A')}`
            : `${name} has not yet checked in.`
        }
      />
      {isCheckedIn ? null : (
        <Button
          small
          flat
          color={palette.red}
          text="Check In"
          onPress={() =>
            navigation.push('placecheckin', {
              onCheckIn: ({Name}, checkInTime) => stored.setValue({name: Name || 'UNKNOWN', time: checkInTime}),
            })
          }
        />
      )}
      <Pass name={name} email={member.value?.email} />
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({body: {alignItems: 'center', gap: 8, minHeight: screenHeightBelowBar}})
