import {useState} from 'react'
import {StyleSheet} from 'react-native'
import {wfFullName} from '#/core/names'
import type {Child, Classroom} from '#/core/partnerRecords'
import type {ScreenProps} from '#/core/routes'
import {SchoolLoading} from '#/people/SchoolLoading'
import {Database} from '#/services/Database'
import {NothingHere} from '#/ui/NothingHere'
import {allOf, type Reading, useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {Style} from '#/ui/Style'
import {useOnRefocus} from '#/ui/useOnRefocus'
import {ChildHeader} from '../child/ChildHeader'
import {BasicInformation, ClassroomInformation, HealthInformation} from './ChildFacts'
import {ConferenceReports} from './ConferenceReports'
import {DailyTracking} from './DailyTracking'
import {Forms} from './Forms'
import {RecentActivity} from './RecentActivity'
import {useCareLog} from './useCareLog'

/** What parents can see of the connected school's data about one of their own children. */
export function WFChildDashboard({route}: ScreenProps<'wfChildDashboard'>) {
  const child = route?.params?.child
  const classrooms = useRead(() => classroomsOf(child), [child])
  // Stays true, so that the dashboard isn't replaced by the spinner when the classrooms are read again.
  const [hasLoaded, setHasLoaded] = useState(false)
  if (!hasLoaded && !classrooms.isLoading) setHasLoaded(true)

  if (!child) {
    return (
      <ScreenContainer title="Child Dashboard" outerStyle={styles.page}>
        <NothingHere />
      </ScreenContainer>
    )
  }
  if (!hasLoaded) {
    return (
      <ScreenFrame title={wfFullName(child)} outerStyle={styles.page}>
        <SchoolLoading text={`Loading ${child.first_name ?? ''}'s dashboard...`} />
      </ScreenFrame>
    )
  }
  return <Dashboard child={child} classrooms={classrooms} />
}

async function classroomsOf({classroom_ids: ids = []}: Partial<Child> = {}) {
  if (ids.length === 0) return []
  const {data = []} = await Database.wfFetchOwnClassrooms()
  return data.filter(({id}) => ids.includes(id))
}

type Props = {child: Child; classrooms: Reading<Classroom[]>}

function Dashboard({child, classrooms}: Props) {
  const {id} = child
  const activity = useRead(async () => (await Database.wfFetchOwnChildActivity(id)).data, [id])
  const forms = useRead(async () => (await Database.wfFetchOwnChildForms(id)).data, [id])
  const reports = useRead(async () => (await Database.wfFetchOwnChildConferenceReports(id)).data, [id])
  const careLog = useCareLog(id)
  // The staff may have recorded more while the parent was away.
  useOnRefocus(() => void careLog.log.refetchSilently())

  /** Reads everything again that has failed. All cards use this, so one tap is enough. */
  const {refetch} = allOf([classrooms, activity, forms, reports, careLog.log].filter(({failure}) => failure))
  const refresh = async () => {
    await classrooms.refetch()
    for (const section of [activity, forms, reports, careLog.log]) void section.refetch()
  }
  return (
    <ScreenContainer title={wfFullName(child)} outerStyle={styles.page} onRefresh={refresh}>
      <ChildHeader child={child} style={Style.get('card')} />
      <RecentActivity child={child} activity={{...activity, refetch}} />
      <Forms child={child} forms={{...forms, refetch}} onReturn={() => void forms.refetch()} />
      <ConferenceReports child={child} reports={{...reports, refetch}} onReturn={() => void reports.refetch()} />
      <DailyTracking child={child} careLog={{...careLog, log: {...careLog.log, refetch}}} />
      <ClassroomInformation classrooms={{...classrooms, refetch}} />
      <BasicInformation child={child} />
      <HealthInformation allergies={child.allergies} />
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({page: {backgroundColor: '#f5f7fa'}})
