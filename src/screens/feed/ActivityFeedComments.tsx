import {useMemo, useState} from 'react'
import {StyleSheet} from 'react-native'
import type {Routes, ScreenProps} from '#/core/routes'
import {useNames} from '#/people/useNames'
import {viewerIsDemo} from '#/people/viewerIsDemo'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {useDialog} from '#/ui/AlertModal'
import {ListScreen} from '#/ui/ListScreen'
import {useLive} from '#/ui/reading'
import {Text} from '#/ui/Text'
import {useScreenView} from '#/ui/useScreenView'
import {screenListener} from '../readScreen'
import {NewMessageBar} from './NewMessageBar'
import {type NewPost, NewPostModal} from './NewPostModal'
import {Post} from './Post'
import {recordOf} from './recordOf'
import {answerWord, peopleIn} from './texts'
import {noLongerIn, useOwnRole} from './useOwnRole'

const nothing: Routes['activityFeedComments'] = {activityFeedID: '', postID: ''}

/** A post with its comments. */
export function ActivityFeedComments({route}: ScreenProps<'activityFeedComments'>) {
  const showDialog = useDialog()
  const params = route?.params ?? nothing
  const {activityFeedID, postID, postUser, allUsers: known, userName, canComment, portalID = '', ...rest} = params
  const {isChatStyle} = rest
  const stored = useLive(
    show => Database.subscribeToActivityFeedPost(activityFeedID, postID, screenListener(portalID, show)),
    [activityFeedID, postID, portalID],
  )
  const [isWriting, setIsWriting] = useState(false)
  useScreenView('activityFeedComments', {details: {activityFeedID, postID}})

  const post = stored.value
  const {isOut} = useOwnRole(portalID, activityFeedID)
  // The post has been deleted, so it can't be liked or answered any more.
  const isGone = post === null
  const disableComments = rest.disableComments || isGone || isOut
  const allUsers = useNames(
    useMemo(() => peopleIn([post ?? {}, ...Object.values(post?.comments ?? {})]), [post]),
    known,
  )
  const comments = useMemo(
    () =>
      Object.entries(post?.comments ?? {})
        .map(([commentID, comment]) => ({...comment, commentID, user: allUsers[comment.userID ?? '']}))
        .sort((a, b) => Date.parse(a.timestamp ?? '') - Date.parse(b.timestamp ?? '')),
    [post, allUsers],
  )

  const submit = async (written: NewPost) => {
    const comment = recordOf(written)
    Analytics.logEvent('touch_activityFeedComments_postNewComment', {activityFeedID, postID, ...comment})
    if (!viewerIsDemo())
      return Database.postCommentToActivityFeed(activityFeedID, postID, portalID, comment, `comment ${postID}`)
    showDialog({title: 'Demo: Posted Comment', message: `Message: ${written.message}`})
    return {success: true}
  }

  const none = canComment ? `Be the first to ${answerWord(1, isChatStyle)}!` : `No ${answerWord(0, isChatStyle)} yet`
  return (
    <ListScreen
      title="Comments"
      wait={stored}
      top={
        isGone || isOut ? (
          <Text style={styles.none}>
            {isOut ? noLongerIn(isChatStyle ? 'chat' : 'feed') : 'This message was deleted.'}
          </Text>
        ) : (
          <Post
            {...rest}
            {...{activityFeedID, postID, allUsers}}
            post={{...post, user: postUser ?? allUsers[post?.userID ?? '']}}
            disableLikes={rest.disableLikes}
            disableComments={disableComments}
            isExpandedView
          />
        )
      }
      rows={isOut ? [] : comments}
      rowKey={keyOf}
      isOwn={({userID}) => userID === rest.userID}
      renderRow={comment => (
        <Post
          {...{activityFeedID, postID, allUsers}}
          userID={rest.userID}
          disableLikes={rest.disableLikes}
          post={comment}
          commentID={comment.commentID}
        />
      )}
      empty={disableComments ? undefined : <Text style={styles.none}>{none}</Text>}
      footer={
        <>
          {canComment && !disableComments ? (
            <NewMessageBar
              text={isChatStyle ? 'Reply' : 'Comment'}
              onPress={() => {
                Analytics.logEvent('touch_activityFeedComments_pressNewPostButton')
                setIsWriting(true)
              }}
            />
          ) : null}
          {isWriting && !isOut ? (
            <NewPostModal
              purpose={`${activityFeedID} ${postID}`}
              userName={userName}
              showRSVPOption={false}
              onSubmit={submit}
              onClose={() => setIsWriting(false)}
            />
          ) : null}
        </>
      }
    />
  )
}

const keyOf = ({commentID}: {commentID: string}) => commentID

const styles = StyleSheet.create({none: {margin: 30, fontSize: 17, textAlign: 'center'}})
