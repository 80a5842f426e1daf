import {useCallback, useState} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import type {PortalParams, ScreenProps} from '#/core/routes'
import type {FeedContent} from '#/data/activityFeeds'
import {isAppStoreReviewer} from '#/people/isAppStoreReviewer'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {useDialog} from '#/ui/AlertModal'
import {FloatingActionButton} from '#/ui/FloatingActionButton'
import {Icon} from '#/ui/icons/Icon'
import {ListScreen} from '#/ui/ListScreen'
import {NavBarButton} from '#/ui/NavBarButton'
import {PostSkeleton} from '#/ui/PostSkeleton'
import {blackOrWhiteOn} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {useNavigation} from '#/ui/useNavigation'
import {useWhen} from '#/ui/useWhen'
import {ScreenSettingsButton} from '../ScreenSettingsButton'
import {FeedBell, SubscribeBand} from './FeedBell'
import {NewMessageBar} from './NewMessageBar'
import {type NewPost, NewPostModal} from './NewPostModal'
import {Post} from './Post'
import {recordOf} from './recordOf'
import {type Feed, useFeed} from './useFeed'
import {noLongerMemberText} from './useOwnRole'

type Props = Partial<ScreenProps<'activityFeed'>> & {
  /** `navName` of a screen that is previewed in the editor, perhaps before it is stored. */
  navName?: string
  portalContentOverride?: FeedContent
}

/** An activity feed or a group chat, in which members write to each other. */
export function ActivityFeed({route, navName: previewedNavName, portalContentOverride}: Props) {
  const navigation = useNavigation()
  const showDialog = useDialog()
  const params: Partial<PortalParams> = route?.params ?? {}
  const {txtName} = params
  const navName = previewedNavName ?? params.navName ?? ''
  const userID = Firebase.getUserID() ?? ''

  const feed = useFeed(navName, portalContentOverride, params.restrictedToFeedSubscribers === true)
  const {activityFeedID, title, feedTopic, isChatStyle, userName, canComment, disableLikes, disableComments} = feed
  const {isLoading, isReady, isNoLongerMember, isSubscribed, maySubscribe, mayPost} = feed
  const noun = isChatStyle ? 'chat' : 'feed'
  const [isComposerOpen, setIsComposerOpen] = useState(false)

  useWhen(activityFeedID, () => Analytics.logEvent('view_activityFeed', {activityFeedID, navName, txtName, title}))

  // Reloads the home screen, which hides the tiles of closed feeds and chats from people who aren't in them.
  useWhen(isNoLongerMember, () => params.onUpdatePortal?.())

  // Must have a stable identity, since the list re-renders all posts when it gets another function.
  const renderPost = useCallback(
    ({people, ...post}: Feed['posts'][number]) => (
      <Post
        {...{activityFeedID, post, allUsers: people, userID, userName, isChatStyle, canComment}}
        {...{disableLikes, disableComments}}
        postID={post.postID}
        portalID={navName}
      />
    ),
    [activityFeedID, userID, userName, isChatStyle, canComment, disableLikes, disableComments, navName],
  )

  const openComposer = () => {
    Analytics.logEvent('touch_activityFeed_pressNewPostButton')
    setIsComposerOpen(true)
  }
  const submit = async ({allowRSVP, ...newPost}: NewPost) => {
    const post = {...recordOf(newPost), allowRSVP}
    Analytics.logEvent('touch_activityFeed_postNewMessage', {activityFeedID, ...post, navName})
    if (!isAppStoreReviewer())
      return Database.postToActivityFeed(activityFeedID, navName, post, `post ${activityFeedID}`)
    showDialog({title: 'Demo: Posted Message', message: `Message: ${newPost.message}`})
    return {success: true}
  }

  const renderRightButton = () => {
    if (!isReady) return null
    if (feed.canManageMembers) {
      const members = {activityFeedID, isChatStyle, restrictedToFeedSubscribers: feed.isClosed}
      return (
        <NavBarButton
          data={{icon: iconIDs['account-multiple-outline']}}
          label={isChatStyle ? 'Chat members' : 'Members'}
          onPress={() => navigation.push('activityFeedManageUsers', members)}
        />
      )
    }
    return feed.isSignedIn && (isSubscribed || maySubscribe) ? <FeedBell feed={feed} noun={noun} /> : null
  }

  return (
    <ListScreen
      title={feed.hasSettings ? title || 'Community' : txtName}
      RightButton={renderRightButton()}
      RightButtonSecondary={
        feed.mayEdit ? (
          <ScreenSettingsButton params={{...params, navName}} event="touch_activityFeed_pressSettingsButton" />
        ) : null
      }
      header={
        <>
          {isReady && feed.isSignedIn && !isSubscribed && maySubscribe ? (
            <SubscribeBand activityFeedID={activityFeedID} />
          ) : null}
          {feedTopic && !isNoLongerMember ? (
            <ScrollView style={styles.topic}>
              <Text style={styles.topicText}>{feedTopic}</Text>
            </ScrollView>
          ) : null}
        </>
      }
      outerStyle={{backgroundColor: isChatStyle ? 'white' : feed.backgroundColor || '#f4f2ee'}}
      wait={feed.wait}
      style={isChatStyle ? undefined : styles.list}
      inverted={isChatStyle}
      isOwn={post => post.userID === userID}
      rows={isLoading || isNoLongerMember ? [] : feed.posts}
      rowKey={keyOf}
      renderRow={renderPost}
      emptyView={
        isLoading ? (
          <Placeholders />
        ) : (
          <Text style={styles.first}>
            {isNoLongerMember
              ? noLongerMemberText(noun)
              : feed.isRefused
                ? `Only members can read this ${noun}.`
                : 'Be the first to post!'}
          </Text>
        )
      }
      footer={
        <>
          {mayPost && isChatStyle ? <NewMessageBar text="New Message" onPress={openComposer} /> : null}
          {mayPost && !isChatStyle ? <NewPostButton onPress={openComposer} /> : null}
          {isComposerOpen && !isNoLongerMember ? (
            <NewPostModal
              draftName={activityFeedID}
              userName={userName}
              isChatStyle={isChatStyle}
              onSubmit={submit}
              onClose={() => setIsComposerOpen(false)}
            />
          ) : null}
        </>
      }
    />
  )
}

const keyOf = ({postID}: {postID: string}) => postID

const NewPostButton = ({onPress}: {onPress: () => void}) => (
  <FloatingActionButton
    label="New post"
    icon={
      <Icon set="Ionicons" name="create-outline" size={34} color={blackOrWhiteOn(Rex.getConfig()?.colors?.button)} />
    }
    onPress={onPress}
  />
)

const Placeholders = () => (
  <View style={styles.placeholders}>
    {[1, 2, 3].map(row => (
      <PostSkeleton key={row} />
    ))}
  </View>
)

const styles = StyleSheet.create({
  topic: {
    flexGrow: 0,
    maxHeight: Glob.get('dimensions').height / 4,
    backgroundColor: 'white',
    borderBottomWidth: 1,
    borderColor: '#ccc',
  },
  topicText: {fontSize: 18, fontWeight: 'bold', padding: 16},
  // Leaves space below the last post, which the button would cover.
  list: {paddingTop: 12, paddingBottom: 140},
  placeholders: {width: '100%', padding: 12, gap: 10},
  first: {marginVertical: 40, fontSize: 18, textAlign: 'center'},
})
