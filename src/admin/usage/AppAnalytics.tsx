import {StyleSheet} from 'react-native'
import {RefusedError} from '#/core/outcomes'
import type {ScreenProps} from '#/core/routes'
import {canManageMembers} from '#/people/canManageMembers'
import {Database} from '#/services/Database'
import {Button} from '#/ui/Button'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'
import {TitledCard} from '#/ui/TitledCard'
import {AnalyticsCard} from './AnalyticsCard'
import {activeMemberIDs, type Period, percentOf, periods} from './activity'

async function readActivity() {
  // Only people who may manage members can read when members last opened the app. Others would see only zeros.
  if (!canManageMembers()) throw new RefusedError('Only admins who may manage members can see this.')
  // `false` leaves out the platform's staff.
  const members = (await Database.fetchAllUsers(false)) ?? []
  const thisYear = activeMemberIDs(365, members).length
  const cards = (Object.keys(periods) as Period[]).map(timePeriod => {
    const users = activeMemberIDs(periods[timePeriod].days, members)
    return {timePeriod, users, percentOfUsers: percentOf(users.length, thisYear)}
  })
  return {thisYear, cards}
}

/** How many members use the app. */
export function AppAnalytics({navigation}: ScreenProps<'appAnalytics'>) {
  const activity = useRead(readActivity, [])
  const {thisYear = 0, cards = []} = activity.value ?? {}

  return (
    <ScreenContainer title="App Usage" wait={activity}>
      {cards.map(card => (
        <AnalyticsCard key={card.timePeriod} {...card} />
      ))}
      <TitledCard title="This Year">
        <Text style={styles.count}>{thisYear.toLocaleString()}</Text>
        <Text style={styles.text}>{thisYear === 1 ? 'person' : 'people'} used your app over the last 365 days.</Text>
        <Button text="Invite more members" onPress={() => navigation.push('inviteUsers')} />
      </TitledCard>
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  count: {fontSize: 64, fontWeight: 'bold', textAlign: 'center'},
  text: {fontSize: 16, textAlign: 'center'},
})
