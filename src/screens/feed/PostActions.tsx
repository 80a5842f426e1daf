import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {pluralize} from '#/core/text'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {useDialog} from '#/ui/AlertModal'
import {Icon} from '#/ui/icons/Icon'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useDoubleTapGuard} from '#/ui/useDoubleTapGuard'
import type {PostProps} from './Post'
import {countedComments, namesOf} from './texts'

type Props = PostProps & {onExpand?: () => void; onDelete: () => void}

const grey = '#8D969D'
const textColor = '#5f666d'

const countOf = (reactions: object) => Object.keys(reactions).length

/** The buttons below a post, with their counters. */
export function PostActions({onExpand, onDelete, ...props}: Props) {
  const {activityFeedID, postID, post, allUsers, userID = '', isChatStyle, isExpandedView, commentID} = props
  const showDialog = useDialog()
  const isSignedIn = Rex.getLoginStatus()
  const {likes = {}, rsvps = {}, comments = {}} = post
  const [likeCount, rsvpCount, commentCount] = [countOf(likes), countOf(rsvps), countOf(comments)]
  const [isLiked, isGoing] = [userID in likes, userID in rsvps]
  // In a chat's list of messages, likes and replies are shown as numbers, without a word.
  const showsNumbersOnly = isChatStyle && !isExpandedView

  const like = () => {
    const willLike = !isLiked
    if (commentID) {
      Analytics.logEvent('touch_activityFeedPost_likeComment', {activityFeedID, postID, commentID, liked: willLike})
      return void save(Database.likeActivityFeedPostComment(activityFeedID, postID, commentID, willLike))
    }
    Analytics.logEvent('touch_activityFeedPost_likePost', {activityFeedID, postID, liked: willLike})
    void save(Database.likeActivityFeedPost(activityFeedID, postID, willLike))
  }
  const rsvp = () => {
    Analytics.logEvent('touch_activityFeedPost_rsvpPost', {activityFeedID, postID, rsvped: !isGoing})
    void save(Database.rsvpActivityFeedPost(activityFeedID, postID, !isGoing))
  }
  const showNames = (names: string[], title: string) => showDialog({title, message: names.join(', ')})
  const showLikes = () => {
    const who = likeCount === 1 ? '1 person liked' : `${likeCount} people liked`
    showNames(namesOf(likes, allUsers), likeCount ? `${who} this message:` : 'No one liked this message yet')
  }
  const showRSVPs = () => {
    const who = rsvpCount === 1 ? '1 person plans' : `${rsvpCount} people plan`
    showNames(namesOf(rsvps, allUsers), rsvpCount ? `${who} to attend this event:` : "No one RSVP'd to this event yet")
  }

  // Accessible names begin with the visible text, so that people can press the buttons by voice.
  const [likesText, rsvpsText] = [pluralize(likeCount, 'like'), pluralize(rsvpCount, 'RSVP')]
  return (
    <View style={styles.row}>
      {props.disableLikes ? null : (
        <Action
          icon={isLiked ? 'cards-heart' : 'cards-heart-outline'}
          color={isLiked ? '#c4043e' : grey}
          text={commentID || showsNumbersOnly ? `${likeCount}` : likesText}
          label={`${likesText}, ${isLiked ? 'unlike' : 'like'}`}
          isDisabled={!isSignedIn}
          onPress={like}
          onLongPress={showLikes}
        />
      )}
      {commentID || props.disableComments ? null : (
        <Action
          icon={commentCount && !isExpandedView ? 'chat' : 'chat-outline'}
          text={showsNumbersOnly ? `${commentCount}` : countedComments(commentCount, isChatStyle)}
          label={countedComments(commentCount, isChatStyle)}
          isDisabled={isExpandedView}
          onPress={onExpand}
        />
      )}
      {post.allowRSVP && !commentID ? (
        <Action
          icon={isGoing ? 'calendar-check' : 'calendar-blank-outline'}
          color={isGoing ? '#4CAF50' : grey}
          text={rsvpsText}
          label={`${rsvpsText}, ${isGoing ? 'withdraw yours' : 'add yours'}`}
          isDisabled={!isSignedIn}
          onPress={rsvp}
          onLongPress={showRSVPs}
        />
      ) : null}
      <View style={styles.end}>
        {Rex.getSessionMemory('adminPrivileges')?.includes('EditAllPortals') ? (
          <Action icon="trash-can-outline" label="Delete message" onPress={onDelete} />
        ) : null}
      </View>
    </View>
  )
}

type ActionProps = {
  icon: string
  label: string
  color?: string
  text?: ReactNode
  isDisabled?: boolean
  onPress?: () => void
  onLongPress?: () => void
}

const Action = ({icon, label, color = grey, text, isDisabled, onPress, onLongPress}: ActionProps) => (
  <Touchable
    style={styles.action}
    accessibilityLabel={label}
    disabled={isDisabled}
    onPress={useDoubleTapGuard(onPress)}
    onLongPress={onLongPress}
  >
    <Icon set="MaterialCommunityIcons" name={icon} size={21} color={color} />
    {text ? <Text style={styles.text}>{text}</Text> : null}
  </Touchable>
)

const styles = StyleSheet.create({
  row: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 14, marginTop: 8},
  action: {flexDirection: 'row', alignItems: 'center', gap: 5, minHeight: 34},
  text: {fontSize: 14, color: textColor},
  end: {marginLeft: 'auto'},
})
