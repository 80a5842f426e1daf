import {memo} from 'react'
import {StyleSheet, View} from 'react-native'
import {wfFullName} from '#/core/names'
import type {Child, ClassroomPost} from '#/core/partnerRecords'
import {Analytics} from '#/services/Analytics'
import type {Reading} from '#/ui/reading'
import {Skeleton} from '#/ui/Skeleton'
import {useNavigation} from '#/ui/useNavigation'
import {WFActivityContainer} from '../activity/WFActivityContainer'
import {EmptyText, InfoCard} from './InfoCard'

type Props = {child: Child}

/** The latest posts about the child. */
export const RecentActivity = ({activity, ...props}: Props & {activity: Reading<ClassroomPost[]>}) => (
  <InfoCard title="Recent Activity" wait={activity} placeholder={[1, 2, 3].map(n => <PostSkeleton key={n} />)}>
    {activity.value?.length ? <Posts posts={activity.value} {...props} /> : <EmptyText text="No recent activity" />}
  </InfoCard>
)

const maxPosts = 3

/**
 * Memoized, since posts with pictures are slow to render, and this card needn't change when the user selects another
 * day below.
 */
const Posts = memo(({posts, child}: Props & {posts: ClassroomPost[]}) => {
  const navigation = useNavigation()
  const openAll = () => {
    Analytics.logEvent('touch_wfChildDashboard_viewAllActivity', {childID: child.id})
    navigation.push('wfActivityFeed', {childActivity: posts, childName: wfFullName(child)})
  }
  return (
    <WFActivityContainer
      activityData={posts}
      childId={child.id}
      maxItems={maxPosts}
      showSearch={false}
      showViewMore={posts.length > maxPosts}
      onViewMore={openAll}
      numberOfLines={3}
      style={styles.list}
      listStyle={styles.list}
      itemStyle={styles.post}
    />
  )
})

const PostSkeleton = () => (
  <View style={styles.shape}>
    <Skeleton width={40} height={40} />
    <View style={styles.lines}>
      <Skeleton width="40%" height={12} />
      <Skeleton width="25%" height={10} />
      <Skeleton width="100%" height={10} />
      <Skeleton width="80%" height={10} />
    </View>
  </View>
)

const styles = StyleSheet.create({
  list: {gap: 12},
  post: {marginBottom: 0, borderWidth: 1, borderColor: '#D3D8E0', borderRadius: 8, boxShadow: 'none'},
  shape: {flexDirection: 'row', gap: 12, paddingVertical: 6},
  lines: {flex: 1, gap: 9},
})
