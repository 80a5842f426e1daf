import {StyleSheet, View} from 'react-native'
import type {ReportLesson} from '#/core/partnerRecords'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {MissingParamsNotice} from '#/ui/MissingParamsNotice'
import {palette} from '#/ui/palette'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {shortDate} from '../shortDate'
import {ReportBlock} from './ReportBlock'

/** A report about a child by the teachers of the connected school, made of blocks that they have arranged. */
export function WFConferenceReport({navigation, route}: ScreenProps<'wfConferenceReport'>) {
  const {report, childName = ''} = route?.params ?? {}

  const openLesson = ({id, name}: ReportLesson) => {
    Analytics.logEvent('touch_wfConferenceReport_lesson', {lessonID: id, lessonName: name})
    navigation.push('wfLessonDetails', {lessonID: id, childID: report?.child_id ?? ''})
  }
  return (
    <ScreenContainer title="Conference Report" outerStyle={styles.page}>
      {report ? (
        <>
          <View style={[Style.get('card'), styles.card, styles.header]}>
            <Text role="heading" aria-level={1} style={styles.name}>
              {report.name}
            </Text>
            <Text style={styles.detail}>Created: {shortDate(report.created_at)}</Text>
            <Text style={styles.detail}>Student: {childName}</Text>
          </View>
          <View style={[Style.get('card'), styles.card]}>
            {report.data?.map((block, n) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: a report never changes, and its blocks have no names.
              <ReportBlock key={n} block={block} onPressLesson={openLesson} />
            ))}
          </View>
        </>
      ) : (
        <MissingParamsNotice />
      )}
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  page: {backgroundColor: '#f5f7fa'},
  card: {gap: 16},
  header: {gap: 4},
  name: {fontSize: 24, fontWeight: 'bold', color: palette.cardTitle},
  detail: {fontSize: 15, color: palette.cardTextMuted},
})
