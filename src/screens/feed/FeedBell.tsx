import {StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {useDialog} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {HelpText} from '#/ui/HelpText'
import {NavBarButton} from '#/ui/NavBarButton'
import {save} from '#/ui/save'
import {useNavigation} from '#/ui/useNavigation'
import type {Feed} from './useFeed'

const bell = {on: iconIDs['bell-ring'], off: iconIDs['bell-off-outline']}

const setSubscribed = (activityFeedID: string, isSubscribed: boolean) => {
  Analytics.logEvent('touch_activityFeed_pressSubscribeToNotifications', {activityFeedID, subscribe: isSubscribed})
  return save(Database.subscribeToReceiveActivityFeedNotifications(activityFeedID, isSubscribed))
}

type Props = {feed: Feed; noun: string}

/** Turns the notifications of a feed on or off. In a closed chat, turning them off means leaving the chat. */
export function FeedBell({feed: {activityFeedID, isSubscribed, isClosed}, noun}: Props) {
  const navigation = useNavigation()
  const showDialog = useDialog()
  const leave = async () => {
    if ((await setSubscribed(activityFeedID, false)) && navigation.isFocused()) navigation.goBack()
  }
  const askToLeave = () =>
    showDialog({
      title: `Leave this ${noun}?`,
      message: `Only its members see this ${noun}. Without its updates you're no longer one of them, and an admin would have to add you again.`,
      // In dialogs, `cancel` is always the left button, whatever it does.
      cancel: {text: '💥 Leave', onPress: () => void leave()},
      confirm: {text: 'Cancel'},
    })
  return (
    <NavBarButton
      data={{icon: isSubscribed ? bell.on : bell.off}}
      label={isSubscribed ? 'Stop updates' : 'Subscribe to updates'}
      onPress={isSubscribed && isClosed ? askToLeave : () => void setSubscribed(activityFeedID, !isSubscribed)}
    />
  )
}

/** A bar above the posts that offers the feed's notifications. */
export const SubscribeBand = ({activityFeedID}: {activityFeedID: string}) => (
  <View style={styles.band}>
    <HelpText noteStyle text="You're not subscribed to get notified about new messages posted here." />
    <Button
      flat
      text="Subscribe to Updates"
      icon={bell.off}
      textStyle={styles.bold}
      onPress={() => setSubscribed(activityFeedID, true)}
    />
  </View>
)

const styles = StyleSheet.create({
  band: {backgroundColor: 'white', paddingHorizontal: 12, paddingBottom: 8},
  bold: {fontWeight: 'bold'},
})
