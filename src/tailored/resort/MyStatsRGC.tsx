import {StyleSheet, View} from 'react-native'
import type {SheetRow} from '#/core/googleSheets'
import {Firebase} from '#/services/Firebase'
import {Util} from '#/services/Util'
import {headingColorOnWhite} from '#/ui/appColors'
import {palette} from '#/ui/palette'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {build} from '#build/build'

/** The member's row in a spreadsheet. If there are several, the last one counts. */
const rowOf = (rows: SheetRow[], uid?: string) => rows.findLast(({UserID}) => UserID === uid) ?? {}

async function readStats() {
  const uid = Firebase.getUserID()
  const [resorts, checkIns, climbs] = await Promise.all([
    Util.fetchGoogleSheetData(build.resortSpreadsheetID, 'All Locations'),
    Util.fetchGoogleSheetData(build.statsSpreadsheetID, 'User Check-ins by Location'),
    Util.fetchGoogleSheetData(build.statsSpreadsheetID, 'User Vert by Location'),
  ])
  const [trips, feet] = [rowOf(checkIns, uid), rowOf(climbs, uid)]
  const cardOf = (key: string, title = '') => ({key, title, checkIns: trips[key], vert: feet[key]})
  return {
    total: cardOf('total', 'Total'),
    resorts: resorts.map(({ID = '', Name}) => cardOf(ID, Name)).filter(({checkIns, vert}) => checkIns || vert),
  }
}

/**
 * Statistics in the app of Ridgecombe (RGC): how often the member has visited each ski resort, and how many feet they
 * have climbed there.
 */
export function MyStatsRGC() {
  const stats = useRead(readStats, [])
  return (
    <ScreenContainer title="My Stats" wait={stats}>
      <StatsCard isTotalCard {...stats.value?.total} />
      {stats.value?.resorts.map(({key, ...card}) => (
        <StatsCard key={key} {...card} />
      ))}
    </ScreenContainer>
  )
}

type CardProps = {title?: string; checkIns?: string; vert?: string; isTotalCard?: boolean}

function StatsCard({title, checkIns, vert, isTotalCard}: CardProps) {
  const color = headingColorOnWhite()
  return (
    <View style={[Style.get('card'), isTotalCard && styles.total]}>
      <Text role="heading" style={[styles.title, isTotalCard && styles.totalTitle]}>
        {title}
      </Text>
      <Text style={styles.label}>Trips</Text>
      <Text style={[styles.figure, {color}]}>{checkIns || 0}</Text>
      <Text style={styles.label}>Vertical Elevation Gained</Text>
      <Text style={[styles.figure, {color}]}>
        {vert || 0} <Text style={styles.unit}>feet</Text>
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  total: {backgroundColor: '#e0f2fe'},
  title: {fontSize: 20, fontWeight: 'bold', color: '#446'},
  totalTitle: {color: '#0c4a6e'},
  label: {marginTop: 12, fontSize: 14, color: palette.textSecondary},
  figure: {fontSize: 32, fontWeight: 'bold'},
  unit: {fontSize: 18},
})
