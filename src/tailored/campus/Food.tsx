import {StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {School} from '#/services/School'
import {Util} from '#/services/Util'
import {headingColorOnWhite} from '#/ui/appColors'
import {Button} from '#/ui/Button'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'
import {useClock} from '#/ui/useToday'
import {StatusLines} from './StatusLines'

/** Reads the texts in the first column of the spreadsheet. */
const readLines = async () => {
  // `false`: each row is a list of cells, not a record.
  const rows = await Util.fetchGoogleSheetData(School.food('food sheet id'), 'food', false)
  return rows[0]?.length ? rows.map(([line = '']) => line) : []
}

/** Shows which places serve food now, with links to hours and menus. */
export function Food({navigation}: ScreenProps<'food'>) {
  const lines = useRead(readLines, [])
  const openPage = (navName: string) => navigation.push('webNav', {navName})
  const color = headingColorOnWhite()
  // This text depends on the hour.
  const currentMeal = useClock(() => School.food('meal text 2'))

  return (
    <ScreenContainer title="Food">
      <View style={styles.row}>
        <Button text="Hours" flexibleWidth onPress={() => navigation.push('foodHours')} />
        <Button text="Menus" flexibleWidth onPress={() => openPage('web_FoodMenus')} />
      </View>
      {School.food('long button active') ? (
        <Button
          text={School.food('long button text')}
          style={styles.long}
          onPress={() => openPage(School.food('long button navigate'))}
        />
      ) : (
        <View style={styles.gap} />
      )}
      {School.food('meal active') ? (
        <>
          <Text style={[styles.meal, {color}]}>{School.food('meal text 1')}</Text>
          <Text style={[styles.meal, styles.now, {color}]}>{currentMeal}</Text>
        </>
      ) : null}
      <StatusLines lines={lines.value ?? []} />
      {lines.failure ? (
        <>
          <Text style={styles.missing}>We couldn't load what is open now.</Text>
          <Button text="Try again" small outline onPress={lines.refetch} />
        </>
      ) : null}
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  missing: {marginVertical: 10, fontSize: 16, textAlign: 'center'},
  row: {flexDirection: 'row'},
  long: {width: '98%', maxWidth: '100%'},
  gap: {height: 10},
  meal: {fontSize: 17, textAlign: 'center', marginTop: 10},
  now: {fontSize: 24, fontWeight: 'bold', marginTop: 2, marginBottom: 14},
})
