import {School} from '#/services/School'
import {Util} from '#/services/Util'
import {headingColorOnWhite} from '#/ui/appColors'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'
import {useToday} from '#/ui/useToday'
import {StatusLines} from './StatusLines'

const days = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday']

/** Reads the opening hours from a spreadsheet with a column for each weekday and a row for each place. */
const readHours = async (weekday: number) => {
  // `false`: each row is a list of cells, not a record.
  const rows = await Util.fetchGoogleSheetData(School.food('food hours sheet id'), 'food', false)
  return (rows[0]?.length ?? 0) > weekday ? rows.map(row => row[weekday] ?? '') : []
}

/** Today's opening hours, with one line for each place. */
export function FoodHours() {
  const weekday = new Date(useToday()).getDay()
  const hours = useRead(() => readHours(weekday), [weekday])
  return (
    <ScreenContainer title="Dining Hours" wait={hours}>
      <Text
        role="heading"
        style={{fontSize: 26, textAlign: 'center', marginVertical: 12, color: headingColorOnWhite()}}
      >
        {days[weekday]}'s hours
      </Text>
      <StatusLines lines={hours.value ?? []} />
    </ScreenContainer>
  )
}
