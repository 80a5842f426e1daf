import {useMemo, useState} from 'react'
import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {range} from '#/core/lists'
import type {ClassroomPost} from '#/core/partnerRecords'
import {classroomPills} from '#/people/filterChildren'
import {appColorOnWhite} from '#/ui/appColors'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {LongList} from '#/ui/LongList'
import {Pills} from '#/ui/Pills'
import {palette} from '#/ui/palette'
import {SearchBar} from '#/ui/SearchBar'
import {Text} from '#/ui/Text'
import {useNavigation} from '#/ui/useNavigation'
import {SoftButton} from '../SoftButton'
import {ActivitySkeleton} from './ActivitySkeleton'
import {type FeedPost, filterPosts} from './posts'
import {useActivity} from './useActivity'
import {WFActivityPost} from './WFActivityPost'

type Props = {
  /**
   * One child's posts, if the caller has loaded them. Pass the same array at each rendering: a new one makes the names
   * in the posts load again.
   */
  activityData?: ClassroomPost[]
  /** The child whose posts are shown. Without `childId` and `activityData`, the posts of the whole school are shown. */
  childId?: number | string
  childName?: string
  showFilters?: boolean
  showSearch?: boolean
  /** The maximum number of posts. If set, the list doesn't scroll, so that it can be part of a screen that does. */
  maxItems?: number
  showViewMore?: boolean
  onViewMore?: () => void
  /** The maximum number of lines for the text of each post. */
  numberOfLines?: number
  style?: StyleProp<ViewStyle>
  listStyle?: StyleProp<ViewStyle>
  itemStyle?: StyleProp<ViewStyle>
}

const postKey = ({id}: FeedPost) => String(id)

/** Posts from the classrooms of the connected school, or about one child. */
export function WFActivityContainer({
  activityData,
  childId,
  childName,
  showFilters = false,
  showSearch = true,
  maxItems = 0,
  showViewMore = false,
  onViewMore,
  numberOfLines,
  style,
  listStyle,
  itemStyle,
}: Props) {
  const navigation = useNavigation()
  const {posts, names} = useActivity({activityData, childId})
  const [classroom, setClassroom] = useState('all')
  const [filters, setFilters] = useState({classroom, query: ''})
  const filteredPosts = useMemo(() => filterPosts(posts.value ?? [], filters), [posts.value, filters])
  const isOfChild = Boolean(activityData || childId)

  const selectClassroom = (newClassroom: string) => {
    if (newClassroom === classroom) return
    setClassroom(newClassroom)
    // Shows placeholders for a moment, so that users notice the change. The text in the search field stays, but it
    // doesn't filter the new classroom's posts until the user changes it.
    setTimeout(() => setFilters({classroom: newClassroom, query: ''}), 300)
  }
  const openLesson = (lessonID: string) => {
    const lessonSetID = names.lessons?.[lessonID]?.lessonSetID ?? ''
    navigation.push('wfLessonDetails', childId ? {lessonID, childID: childId} : {lessonID, lessonSetID})
  }
  const openChild = (id: string) =>
    navigation.push('wfChildDetails', {childID: Number(id), onUpdateChild: () => void posts.refetchSilently()})

  const renderPost = (post: FeedPost) => (
    <WFActivityPost
      post={post}
      names={names}
      onPressChild={isOfChild ? undefined : openChild}
      onPressLesson={openLesson}
      numberOfLines={numberOfLines}
      style={itemStyle}
    />
  )
  const controls = (
    <>
      {showFilters && !isOfChild ? (
        <Pills
          wraps
          label="Classroom"
          color="white"
          pills={classroomPills(names.classrooms ?? [])}
          selected={classroom}
          onSelect={selectClassroom}
          style={styles.pills}
        />
      ) : null}
      {showSearch ? (
        <SearchBar
          placeholder="Search posts"
          customWidth="100%"
          onChangeText={query => setFilters({classroom, query})}
          customStyle={styles.search}
        />
      ) : null}
    </>
  )
  const isLoading = posts.isLoading || filters.classroom !== classroom
  const placeholder = () => {
    if (isLoading) {
      const count = maxItems > 0 && maxItems < 5 ? 1 : 3
      return (
        <View>
          {range(count).map(n => (
            <ActivitySkeleton key={n} style={itemStyle} />
          ))}
        </View>
      )
    }
    if (posts.failure) return <LoadingOrErrorView wait={posts} isInline />
    return (
      <Text style={styles.nothing}>
        {isOfChild ? `No activity found for ${childName || 'this child'}` : 'No posts found'}
      </Text>
    )
  }
  const rows = isLoading ? [] : filteredPosts

  if (maxItems > 0) {
    return (
      <View style={style}>
        {controls}
        <View style={listStyle}>
          {rows.length === 0 ? placeholder() : null}
          {rows.slice(0, maxItems).map(post => (
            <View key={post.id}>{renderPost(post)}</View>
          ))}
        </View>
        {showViewMore && rows.length > maxItems ? (
          <SoftButton
            text={`View all activity (${rows.length} posts)`}
            color={appColorOnWhite('#000000')}
            onPress={onViewMore}
          />
        ) : null}
      </View>
    )
  }
  return (
    <View style={[styles.whole, style]}>
      <LongList
        rows={rows}
        rowKey={postKey}
        renderRow={renderPost}
        top={controls}
        emptyView={placeholder()}
        style={listStyle}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  whole: {flex: 1},
  pills: {paddingHorizontal: 0, paddingTop: 0},
  search: {maxWidth: '100%', marginTop: 4, marginBottom: 16},
  nothing: {marginVertical: 30, fontSize: 16, textAlign: 'center', color: palette.cardTextMuted},
})
