import {useState} from 'react'
import {StyleSheet} from 'react-native'
import {wfFullName} from '#/core/names'
import type {Child} from '#/core/partnerRecords'
import type {ScreenProps} from '#/core/routes'
import {SchoolLoading} from '#/people/SchoolLoading'
import {Database} from '#/services/Database'
import {MissingParamsNotice} from '#/ui/MissingParamsNotice'
import {combineReads, useRead} from '#/ui/reading'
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
  if (child) return <Dashboard child={child} />
  return (
    <ScreenContainer title="Child Dashboard" outerStyle={styles.page}>
      <MissingParamsNotice />
    </ScreenContainer>
  )
}

async function classroomsOf({classroom_ids: ids = []}: Child) {
  if (ids.length === 0) return []
  const {data = []} = await Database.wfFetchOwnClassrooms()
  return data.filter(({id}) => ids.includes(id))
}

function Dashboard({child}: {child: Child}) {
  const {id} = child
  const classrooms = useRead(() => classroomsOf(child), [child])
  const activity = useRead(async () => (await Database.wfFetchOwnChildActivity(id)).data, [id])
  const forms = useRead(async () => (await Database.wfFetchOwnChildForms(id)).data, [id])
  const reports = useRead(async () => (await Database.wfFetchOwnChildConferenceReports(id)).data, [id])
  const careLog = useCareLog(id)
  // The parent may have filled in a form, and the school may have recorded more. Also, links to forms and reports
  // expire after some hours.
  useOnRefocus(() => {
    for (const section of [forms, reports, careLog.log]) void section.refetchSilently()
  })

  // Until the classrooms have loaded, the whole screen shows one spinner. After that, each card shows a placeholder
  // until its own data has loaded. `hasLoaded` stays true, so that reading the classrooms again doesn't hide the cards.
  const [hasLoaded, setHasLoaded] = useState(false)
  if (!hasLoaded && !classrooms.isLoading) setHasLoaded(true)

  /** Reloads all data that failed to load. Each card's button "Try again" does this, so one tap is enough. */
  const {refetch} = combineReads([classrooms, activity, forms, reports, careLog.log].filter(({failure}) => failure))
  const refresh = () => {
    for (const section of [activity, forms, reports, careLog.log]) void section.refetch()
    return classrooms.refetch()
  }

  if (!hasLoaded) {
    return (
      <ScreenFrame title={wfFullName(child)} outerStyle={styles.page}>
        <SchoolLoading text={`Loading ${child.first_name ?? ''}'s dashboard...`} />
      </ScreenFrame>
    )
  }
  return (
    <ScreenContainer title={wfFullName(child)} outerStyle={styles.page} onRefresh={refresh}>
      <ChildHeader child={child} style={Style.get('card')} />
      <RecentActivity child={child} activity={{...activity, refetch}} />
      <Forms child={child} forms={{...forms, refetch}} />
      <ConferenceReports child={child} reports={{...reports, refetch}} />
      <DailyTracking child={child} careLog={{...careLog, log: {...careLog.log, refetch}}} />
      <ClassroomInformation classrooms={{...classrooms, refetch}} />
      <BasicInformation child={child} />
      <HealthInformation allergies={child.allergies} />
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({page: {backgroundColor: '#f5f7fa'}})
