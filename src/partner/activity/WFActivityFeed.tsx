import {StyleSheet} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {useScreenView} from '#/ui/useScreenView'
import {WFActivityContainer} from './WFActivityContainer'

/** All posts about one child, or from all classrooms of the connected school. */
export function WFActivityFeed({route}: ScreenProps<'wfActivityFeed'>) {
  const {childActivity, childName} = route?.params ?? {}
  useScreenView(childActivity ? 'wfChildActivityFeed' : 'wfActivityFeed', {details: childActivity && {childName}})

  return (
    <ScreenFrame title={childActivity ? `${childName}'s Activity` : 'Activity Feed'} outerStyle={styles.page}>
      <WFActivityContainer
        activityData={childActivity}
        childName={childName}
        showFilters={!childActivity}
        listStyle={styles.list}
      />
    </ScreenFrame>
  )
}

const styles = StyleSheet.create({
  page: {backgroundColor: '#f0f2f5'},
  list: {paddingHorizontal: 12, paddingTop: 12},
})
