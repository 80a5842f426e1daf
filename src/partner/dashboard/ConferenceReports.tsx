import {wfFullName} from '#/core/names'
import type {Child, ConferenceReport} from '#/core/partnerRecords'
import {Analytics} from '#/services/Analytics'
import {Util} from '#/services/Util'
import type {Reading} from '#/ui/reading'
import {useNavigation} from '#/ui/useNavigation'
import {DocumentList, DocumentSkeleton} from './DocumentList'
import {InfoCard} from './InfoCard'

type Props = {child: Child; reports: Reading<ConferenceReport[]>}

/**
 * A child's conference reports: what the teachers of the connected school have written about the child. Renders nothing
 * if there are none, since many children have none.
 */
export function ConferenceReports({child, reports}: Props) {
  const navigation = useNavigation()
  if (reports.value?.length === 0) return null

  const preview = (report: ConferenceReport) => {
    Analytics.logEvent('touch_wfChildDashboard_previewReport')
    navigation.push('wfConferenceReport', {report, childName: wfFullName(child)})
  }
  const open = ({reportLink = ''}: ConferenceReport) => {
    Analytics.logEvent('touch_wfChildDashboard_openReport')
    Util.openURL(reportLink)
  }
  return (
    <InfoCard title="Conference Reports" wait={reports} placeholder={[1, 2].map(n => <DocumentSkeleton key={n} />)}>
      <DocumentList
        documents={reports.value ?? []}
        plural="reports"
        titleOf={({name}) => name || 'Report'}
        onPreview={preview}
        onOpen={open}
      />
    </InfoCard>
  )
}
