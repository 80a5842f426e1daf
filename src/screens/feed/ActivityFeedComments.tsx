import {useMemo, useState} from 'react'
import {StyleSheet} from 'react-native'
import type {Routes, ScreenProps} from '#/core/routes'
import {isAppStoreReviewer} from '#/people/isAppStoreReviewer'
import {useNames} from '#/people/useNames'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {useDialog} from '#/ui/AlertModal'
import {ListScreen} from '#/ui/ListScreen'
import {useLive} from '#/ui/reading'
import {Text} from '#/ui/Text'
import {useScreenView} from '#/ui/useScreenView'
import {withDeletedScreenError} from '../readScreen'
import {NewMessageBar} from './NewMessageBar'
import {type NewPost, NewPostModal} from './NewPostModal'
import {Post} from './Post'
import {recordOf} from './recordOf'
import {commentWord, userIDsIn} from './texts'
import {noLongerMemberText, useOwnRole} from './useOwnRole'

const noParams: Routes['activityFeedComments'] = {activityFeedID: '', postID: ''}

/** A post with its comments. */
export function ActivityFeedComments({route}: ScreenProps<'activityFeedComments'>) {
  const showDialog = useDialog()
  const params = route?.params ?? noParams
  const {activityFeedID, postID, postUser, allUsers: knownUsers, userName, canComment, portalID = '', ...rest} = params
  const {isChatStyle} = rest
  const stored = useLive(
    show => Database.subscribeToActivityFeedPost(activityFeedID, postID, withDeletedScreenError(portalID, show)),
    [activityFeedID, postID, portalID],
  )
  const [isComposerOpen, setIsComposerOpen] = useState(false)
  useScreenView('activityFeedComments', {details: {activityFeedID, postID}})

  const post = stored.value
  const {isNoLongerMember} = useOwnRole(portalID, activityFeedID)
  const isDeleted = post === null
  const disableComments = rest.disableComments || isDeleted || isNoLongerMember
  const allUsers = useNames(
    useMemo(() => userIDsIn([post ?? {}, ...Object.values(post?.comments ?? {})]), [post]),
    knownUsers,
  )
  const comments = useMemo(
    () =>
      Object.entries(post?.comments ?? {})
        .map(([commentID, comment]) => ({...comment, commentID, user: allUsers[comment.userID ?? '']}))
        .sort((a, b) => Date.parse(a.timestamp ?? '') - Date.parse(b.timestamp ?? '')),
    [post, allUsers],
  )

  const submit = async (newComment: NewPost) => {
    const comment = recordOf(newComment)
    Analytics.logEvent('touch_activityFeedComments_postNewComment', {activityFeedID, postID, ...comment})
    if (!isAppStoreReviewer())
      return Database.postCommentToActivityFeed(activityFeedID, postID, portalID, comment, `comment ${postID}`)
    showDialog({title: 'Demo: Posted Comment', message: `Message: ${newComment.message}`})
    return {success: true}
  }

  const emptyText = canComment
    ? `Be the first to ${commentWord(1, isChatStyle)}!`
    : `No ${commentWord(0, isChatStyle)} yet`
  return (
    <ListScreen
      title="Comments"
      wait={stored}
      top={
        isDeleted || isNoLongerMember ? (
          <Text style={styles.none}>
            {isNoLongerMember ? noLongerMemberText(isChatStyle ? 'chat' : 'feed') : 'This message was deleted.'}
          </Text>
        ) : (
          <Post
            {...rest}
            {...{activityFeedID, postID, allUsers}}
            post={{...post, user: postUser ?? allUsers[post?.userID ?? '']}}
            disableComments={disableComments}
            isExpandedView
          />
        )
      }
      rows={isNoLongerMember ? [] : comments}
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
      emptyView={disableComments ? undefined : <Text style={styles.none}>{emptyText}</Text>}
      footer={
        <>
          {canComment && !disableComments ? (
            <NewMessageBar
              text={isChatStyle ? 'Reply' : 'Comment'}
              onPress={() => {
                Analytics.logEvent('touch_activityFeedComments_pressNewPostButton')
                setIsComposerOpen(true)
              }}
            />
          ) : null}
          {isComposerOpen && !isNoLongerMember ? (
            <NewPostModal
              draftName={`${activityFeedID} ${postID}`}
              userName={userName}
              showRSVPOption={false}
              onSubmit={submit}
              onClose={() => setIsComposerOpen(false)}
            />
          ) : null}
        </>
      }
    />
  )
}

const keyOf = ({commentID}: {commentID: string}) => commentID

const styles = StyleSheet.create({none: {margin: 30, fontSize: 17, textAlign: 'center'}})
