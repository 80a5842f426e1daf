import dayjs from 'dayjs'
import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {MediaView} from '#/blocks/media/MediaView'
import {Video} from '#/blocks/media/Video'
import {fullName} from '#/core/names'
import type {Member} from '#/core/records'
import type {Routes} from '#/core/routes'
import {truncate} from '#/core/text'
import {videosIn} from '#/core/videoLinks'
import type {ActivityFeedPost} from '#/data/activityFeeds'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {useDialog} from '#/ui/AlertModal'
import {LinkedText} from '#/ui/LinkedText'
import {PostSkeleton} from '#/ui/PostSkeleton'
import {asTextOnWhite} from '#/ui/readable'
import {shadow} from '#/ui/Style'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {TouchableLink} from '#/ui/TouchableLink'
import {useNavigation} from '#/ui/useNavigation'
import {useFriendlyDate} from '#/ui/useToday'
import {PostActions} from './PostActions'
import {ReactionNames} from './ReactionNames'
import {commentWord, namesOf} from './texts'

const maxLength = 300

export type PostProps = Omit<Routes['activityFeedComments'], 'postUser'> & {
  post: ActivityFeedPost & {user?: Member}
  /** True for the post at the top of its thread. It shows the whole text, and a tap opens nothing. */
  isExpandedView?: boolean
  /** Set if this is a comment on the post `postID`. */
  commentID?: string
}

/** A post of a feed, or a comment. */
export function Post(props: PostProps) {
  const showDialog = useDialog()
  const navigation = useNavigation()
  const {activityFeedID, postID, post, allUsers, isChatStyle, isExpandedView, commentID} = props
  const {message = '', media, links, timestamp, user} = post
  /** True from the tap on "Delete" until the post disappears from the live data. */
  const [isDeleted, setIsDeleted] = useState(false)
  const [showsAll, setShowsAll] = useState(false)
  const friendlyDate = useFriendlyDate()
  if (isDeleted) return <PostSkeleton />

  const isTruncated = !isExpandedView && !showsAll && message.length > maxLength
  const expand = () => {
    Analytics.logEvent('touch_activityFeedPost_expandPost', {activityFeedID, postID})
    const {isExpandedView: _, commentID: __, post: ___, ...thread} = props
    navigation.push('activityFeedComments', {...thread, postUser: user})
  }
  const opensThread = !isExpandedView && !commentID && (isTruncated || !props.disableComments)
  // Props for the parts that open the thread when they are tapped. Screen readers read the text in these parts, but not
  // as a button. Their users open the thread with the comment button.
  const openOnPress = {
    activeOpacity: 0.8,
    disabled: !opensThread,
    accessible: false,
    focusable: false,
    accessibilityRole: undefined,
    onPress: expand,
  }

  const remove = async () => {
    Analytics.logEvent('touch_activityFeedPost_deletePost', {postID, ...(commentID && {commentID})})
    setIsDeleted(true)
    const request = commentID
      ? Database.deleteActivityFeedComment(activityFeedID, postID, commentID)
      : Database.deleteActivityFeedPost(activityFeedID, postID)
    const isConfirmed = await save(request, {
      errorMessage: "We couldn't delete that message. Please try again.",
      undo: () => setIsDeleted(false),
    })
    if (isConfirmed && isExpandedView && navigation.isFocused()) navigation.goBack()
  }
  const askToDelete = () => {
    const count = Object.keys(post.comments ?? {}).length
    const commentsNote =
      !commentID && count ? ` This will also delete the ${count} associated ${commentWord(count, isChatStyle)}.` : ''
    showDialog({
      title: 'Permanently Delete Message?',
      message: `As an admin, you have the power to delete this message and remove it from the feed.${commentsNote}\n\n${fullName(user)}\n"${truncate(message, maxLength)}"`,
      cancel: {text: 'Cancel'},
      confirm: {text: 'Delete', onPress: () => void remove()},
    })
  }

  const color = asTextOnWhite(Rex.getConfig()?.colors?.button)
  return (
    <View style={[styles.post, commentID && styles.comment, isFlat(props) ? styles.flat : styles.card]}>
      <View style={styles.head}>
        <Text style={styles.author}>{fullName(user)}</Text>
        {timestamp ? (
          <Text style={styles.time}>
            {dayjs(timestamp).format('h:mm A')} • {friendlyDate(timestamp, {isLong: false})}
          </Text>
        ) : null}
      </View>
      {message ? (
        <Touchable {...openOnPress}>
          <LinkedText
            text={isTruncated ? truncate(message, maxLength) : message}
            linkStyle={{color}}
            style={styles.message}
          />
        </Touchable>
      ) : null}
      {isTruncated ? (
        <Touchable style={styles.more} onPress={() => setShowsAll(true)}>
          <Text style={[styles.moreText, {color}]}>Show more</Text>
        </Touchable>
      ) : null}
      {videosIn(message).map((uri, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a post may contain the same video twice
        <Video key={index} source={{uri}} />
      ))}
      {media ? (
        <Touchable {...openOnPress}>
          <MediaView item={{type: 'image', image: media, width: commentID ? 0.8 : 0.9}} />
        </Touchable>
      ) : null}
      {links?.map(({url, name}) =>
        url ? (
          <TouchableLink
            key={url}
            type="web"
            link={url}
            text={name || url}
            title={name || undefined}
            textStyle={styles.link}
          />
        ) : null,
      )}
      <PostActions {...props} onExpand={expand} onDelete={askToDelete} />
      <ReactionNames label="Liked by " names={namesOf(post.likes, allUsers)} />
      <ReactionNames label="Event RSVPs: " names={namesOf(post.rsvps, allUsers)} />
    </View>
  )
}

const isFlat = ({isChatStyle, isExpandedView, commentID}: PostProps) => isChatStyle || isExpandedView || commentID

const styles = StyleSheet.create({
  post: {paddingHorizontal: 16, paddingTop: 14, paddingBottom: 10, backgroundColor: 'white'},
  card: {marginBottom: 12, ...shadow(0.12, 6)},
  flat: {borderBottomWidth: 1, borderColor: '#e3e3e3'},
  comment: {marginLeft: 40},
  head: {flexDirection: 'row', justifyContent: 'space-between', alignItems: 'baseline', gap: 10, marginBottom: 6},
  author: {flexShrink: 1, fontSize: 16, fontWeight: 'bold'},
  time: {fontSize: 12, color: '#6b7178'},
  message: {fontSize: 16, lineHeight: 22},
  more: {alignSelf: 'flex-start', paddingVertical: 6},
  moreText: {fontWeight: 'bold', opacity: 0.8},
  link: {fontSize: 16, marginVertical: 6},
})
