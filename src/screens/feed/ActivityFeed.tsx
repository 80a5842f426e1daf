import {useCallback, useEffect, useEffectEvent, useMemo, useState} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'
import {fullName} from '#/core/names'
import type {PortalParams, ScreenProps} from '#/core/routes'
import type {ActivityFeed as StoredFeed} from '#/data/activityFeeds'
import {useNames} from '#/people/useNames'
import {viewerIsDemo} from '#/people/viewerIsDemo'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import type {AlertContent} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {FloatingActionButton} from '#/ui/FloatingActionButton'
import {HelpText} from '#/ui/HelpText'
import {Icon} from '#/ui/icons/Icon'
import {ListScreen} from '#/ui/ListScreen'
import {NavBar} from '#/ui/NavBar'
import {NavBarButton} from '#/ui/NavBarButton'
import {PostSkeleton} from '#/ui/PostSkeleton'
import {readableOn} from '#/ui/readable'
import {allOf, useLive, useRead} from '#/ui/reading'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {EditScreenButton} from '../EditScreenButton'
import {useSettings} from '../useSettings'
import {NewMessageBar} from './NewMessageBar'
import {type NewPost, NewPostModal} from './NewPostModal'
import {Post} from './Post'
import {recordOf} from './recordOf'
import {outOf, useStanding} from './useStanding'
import {peopleIn} from './words'

type Rights = Record<string, boolean>

type Content = {
  activityFeed?: string
  title?: string
  backgroundColor?: string
  feedTopic?: string
  feedType?: string
  disableLikes?: boolean
  disableComments?: boolean
  accountTypesAllowedToPost?: Rights
  accountTypesAllowedToComment?: Rights
}

type Props = Partial<ScreenProps<'activityFeed'>> & {
  /** The editor's preview shows a screen that isn't stored yet. */
  navName?: string
  portalContentOverride?: Content
}

const bell = {on: 'cbd11931-fa23-447a-bdfb-c3567401b9d2', off: '9f4b25d6-71f3-4659-ab56-1fa44e1a485e'}
const noFeed = () => {}

/** What members write to each other: a community's board, or a group chat. */
export function ActivityFeed({navigation, route, navName: previewed, portalContentOverride}: Props) {
  const params: Partial<PortalParams> = route?.params ?? {}
  const {txtName} = params
  const navName = previewed ?? params.navName ?? ''
  const userID = Firebase.getUserID() ?? ''
  const isSignedIn = Rex.getLoginStatus()

  const content = useSettings<Content>(navName, portalContentOverride)
  const {activityFeed: activityFeedID = '', title, feedTopic, ...look} = content.value ?? {}
  const isChatStyle = look.feedType === 'chat'
  const feed = useLive<StoredFeed | null>(
    show => (activityFeedID ? Database.subscribeToActivityFeed(activityFeedID, show) : noFeed),
    [activityFeedID],
  )
  const standing = useStanding(navName, activityFeedID, params.restrictedToFeedSubscribers === true)
  const {mayEdit, managesMembers, isClosed, isSubscribed, mayFollow, isOut} = standing
  const {value: member} = useRead(Database.fetchAllUserData, [])
  const [isWriting, setIsWriting] = useState(false)
  const [alert, setAlert] = useState<AlertContent | null>(null)

  const opened = useEffectEvent(() =>
    Analytics.logEvent('view_activityFeed', {activityFeedID, navName, txtName, title}),
  )
  useEffect(() => {
    if (activityFeedID) opened()
  }, [activityFeedID])

  const homeChanged = useEffectEvent(() => params.onUpdatePortal?.())
  useEffect(() => {
    // Its tile goes too.
    if (isOut) homeChanged()
  }, [isOut])

  const isRefused = Boolean(content.failure || feed.failure || isOut)
  const isAllowed = (rights?: Rights) =>
    isSignedIn && activityFeedID !== '' && (!rights || rights[member?.type ?? ''] === true)
  const mayPost = !isRefused && isAllowed(look.accountTypesAllowedToPost)
  const canComment = isAllowed(look.accountTypesAllowedToComment)
  const userName = fullName(member)

  const isLoading = content.isLoading || standing.isLoading || (Boolean(activityFeedID) && feed.isLoading)
  const isReady = activityFeedID !== '' && !isLoading && !isRefused
  const stored = feed.value
  const allUsers = useNames(useMemo(() => peopleIn(Object.values(stored?.posts ?? {})), [stored]))
  const posts = useMemo(
    () =>
      Object.entries(stored?.posts ?? {})
        .map(([postID, post]) => {
          const people = peopleIn([post]).flatMap(uid => (allUsers[uid] ? [[uid, allUsers[uid]]] : []))
          return {...post, postID, user: allUsers[post.userID ?? ''], people: Object.fromEntries(people)}
        })
        .sort((a, b) => (isChatStyle ? 1 : -1) * (Date.parse(a.timestamp ?? '') - Date.parse(b.timestamp ?? ''))),
    [stored, allUsers, isChatStyle],
  )
  const {disableLikes, disableComments} = look
  // Nothing but its own post and the people in it draws one anew.
  const renderPost = useCallback(
    ({people, ...post}: (typeof posts)[number]) => (
      <Post
        {...{activityFeedID, post, navigation, allUsers: people, userID, userName, isChatStyle, canComment, setAlert}}
        {...{disableLikes, disableComments}}
        postID={post.postID}
        portalID={navName}
      />
    ),
    [activityFeedID, navigation, userID, userName, isChatStyle, canComment, disableLikes, disableComments, navName],
  )
  const place = isChatStyle ? 'chat' : 'feed'
  const subscribe = (to: boolean) => {
    Analytics.logEvent('touch_activityFeed_pressSubscribeToNotifications', {activityFeedID, subscribe: to})
    return save(Database.subscribeToReceiveActivityFeedNotifications(activityFeedID, to))
  }
  const leave = async () => {
    if ((await subscribe(false)) && navigation?.isFocused()) navigation.goBack()
  }

  const askToLeave = () =>
    setAlert({
      title: `Leave this ${place}?`,
      message: `Only its members see this ${place}. Without its updates you're no longer one of them, and an admin would have to add you again.`,
      cancel: {text: '💥 Leave', onPress: () => void leave()},
      confirm: {text: 'Cancel'},
    })

  const write = () => {
    Analytics.logEvent('touch_activityFeed_pressNewPostButton')
    setIsWriting(true)
  }
  const submit = async ({allowRSVP, ...written}: NewPost) => {
    const post = {...recordOf(written), allowRSVP}
    Analytics.logEvent('touch_activityFeed_postNewMessage', {activityFeedID, ...post, navName})
    if (!viewerIsDemo()) return Database.postToActivityFeed(activityFeedID, navName, post, `post ${activityFeedID}`)
    setAlert({title: 'Demo: Posted Message', message: `Message: ${written.message}`})
    return {success: true}
  }

  const membersButton = (
    <NavBarButton
      data={{icon: '4884172e-8830-4581-9ee8-9f08924c35ea'}}
      label={isChatStyle ? 'Chat members' : 'Members'}
      onPress={() =>
        navigation?.push('activityFeedManageUsers', {
          activityFeedID,
          isChatStyle,
          restrictedToFeedSubscribers: isClosed,
        })
      }
    />
  )
  const bellButton = (
    <NavBarButton
      data={{icon: isSubscribed ? bell.on : bell.off}}
      label={isSubscribed ? 'Stop updates' : 'Subscribe to updates'}
      onPress={isSubscribed && isClosed ? askToLeave : () => void subscribe(!isSubscribed)}
    />
  )
  const placeholders = (
    <View style={styles.placeholders}>
      {[1, 2, 3].map(row => (
        <PostSkeleton key={row} />
      ))}
    </View>
  )
  const composer =
    isWriting && !isOut ? (
      <NewPostModal
        purpose={activityFeedID}
        userName={userName}
        isChatStyle={isChatStyle}
        onSubmit={submit}
        onClose={() => setIsWriting(false)}
      />
    ) : null

  return (
    <ListScreen
      navbar={
        <NavBar
          navigation={navigation}
          text={content.value ? title || 'Community' : txtName}
          RightButton={
            !isReady
              ? null
              : managesMembers
                ? membersButton
                : isSignedIn && (isSubscribed || mayFollow)
                  ? bellButton
                  : null
          }
          RightButtonSecondary={
            mayEdit ? (
              <EditScreenButton
                navigation={navigation}
                params={{...params, navName}}
                event="touch_activityFeed_pressSettingsButton"
              />
            ) : null
          }
        />
      }
      header={
        <>
          {isReady && isSignedIn && !isSubscribed && mayFollow ? (
            <View style={styles.band}>
              <HelpText noteStyle text="You're not subscribed to get notified about new messages posted here." />
              <Button
                flat
                text="Subscribe to Updates"
                icon={bell.off}
                textStyle={styles.bold}
                onPress={() => void subscribe(true)}
              />
            </View>
          ) : null}
          {feedTopic && !isOut ? (
            <ScrollView style={styles.topic}>
              <Text style={styles.topicText}>{feedTopic}</Text>
            </ScrollView>
          ) : null}
        </>
      }
      outerStyle={{backgroundColor: isChatStyle ? 'white' : look.backgroundColor || '#f4f2ee'}}
      wait={{...allOf(isSignedIn ? [content, feed] : []), isLoading: false}}
      style={isChatStyle ? undefined : styles.list}
      fromEnd={isChatStyle}
      isOwn={post => post.userID === userID}
      rows={isLoading || isOut ? [] : posts}
      rowKey={keyOf}
      renderRow={renderPost}
      empty={
        isLoading ? (
          placeholders
        ) : (
          <Text style={styles.first}>
            {isOut ? outOf(place) : isRefused ? `Only members can read this ${place}.` : 'Be the first to post!'}
          </Text>
        )
      }
      alert={alert}
      setAlert={setAlert}
      footer={
        <>
          {mayPost && isChatStyle ? <NewMessageBar text="New Message" onPress={write} /> : null}
          {mayPost && !isChatStyle ? (
            <FloatingActionButton
              label="New post"
              icon={
                <Icon
                  set="Ionicons"
                  name="create-outline"
                  size={34}
                  color={readableOn(Rex.getConfig()?.colors?.button)}
                />
              }
              onPress={write}
            />
          ) : null}
          {composer}
        </>
      }
    />
  )
}

const keyOf = ({postID}: {postID: string}) => postID

const styles = StyleSheet.create({
  band: {backgroundColor: 'white', paddingHorizontal: 12, paddingBottom: 8},
  bold: {fontWeight: 'bold'},
  topic: {
    flexGrow: 0,
    maxHeight: Glob.get('dimensions').height / 4,
    backgroundColor: 'white',
    borderBottomWidth: 1,
    borderColor: '#ccc',
  },
  topicText: {fontSize: 18, fontWeight: 'bold', padding: 16},
  // The last post can be scrolled out from below the button.
  list: {paddingTop: 12, paddingBottom: 140},
  placeholders: {width: '100%', padding: 12, gap: 10},
  first: {marginVertical: 40, fontSize: 18, textAlign: 'center'},
})
