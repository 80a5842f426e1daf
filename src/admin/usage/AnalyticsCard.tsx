import {StyleSheet, View} from 'react-native'
import {Button} from '#/ui/Button'
import {CircularProgress} from '#/ui/CircularProgress'
import {HelpText} from '#/ui/HelpText'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {TitledCard} from '#/ui/TitledCard'
import {useNavigation} from '#/ui/useNavigation'
import {type Period, periods, rate} from './activity'

const ratings = {
  high: {color: palette.green, advice: 'Wow! That retention rate is way higher than most other apps.'},
  mid: {color: palette.green, advice: 'That retention rate is higher than most apps. Great work!'},
  low: {color: '#1B9AAA', advice: 'That retention rate is pretty normal compared to other apps.'},
  veryLow: {
    color: '#F5CB5C',
    advice:
      'That retention rate is a bit lower than most other apps. Consider sending some out helpful notifications or using the Banner Message feature more frequently.',
  },
}
const dayAdvice = 'That retention rate is a bit low, but daily usage can fluctuate dramatically on any given day.'

type Props = {timePeriod: Period; users: string[]; percentOfUsers: number}

/** How many people used the app in a period, with a rating. */
export function AnalyticsCard({timePeriod, users, percentOfUsers}: Props) {
  const navigation = useNavigation()
  const {label, duration, thresholds} = periods[timePeriod]
  const rating = rate(percentOfUsers, thresholds)
  const {color, advice} = ratings[rating]
  return (
    <TitledCard title={label}>
      <View style={styles.ring}>
        <CircularProgress value={percentOfUsers} color={color} label={label} />
      </View>
      <Text style={styles.text}>
        <Text style={styles.count}>{users.length.toLocaleString()}</Text> {users.length === 1 ? 'person' : 'people'}{' '}
        used your app within the last {duration}, which is {percentOfUsers}% of all people who used it this year.
      </Text>
      {users.length > 0 ? (
        <Button
          text="View users"
          small
          color={color}
          onPress={() =>
            navigation.push('analyticsViewUsers', {
              filteredUserIDs: users,
              filteredMessageSuffix: `who opened this app within the past ${duration}`,
            })
          }
        />
      ) : null}
      <HelpText text={timePeriod === 'day' && rating === 'veryLow' ? dayAdvice : advice} />
    </TitledCard>
  )
}

const styles = StyleSheet.create({
  ring: {alignItems: 'center'},
  text: {fontSize: 16, textAlign: 'center'},
  count: {fontSize: 24, fontWeight: 'bold'},
})
