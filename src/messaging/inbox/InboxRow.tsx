import {useId} from 'react'
import {StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import {truncate} from '#/core/text'
import {Glob} from '#/services/Glob'
import {appColorOnWhite, headingColorOnWhite} from '#/ui/appColors'
import {Icon} from '#/ui/icons/Icon'
import {notificationHintProps} from '#/ui/NotificationPulse'
import {PersonAvatar} from '#/ui/PersonAvatar'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useFriendlyDate} from '#/ui/useToday'
import {WFLogoIcon} from '#/ui/WFLogoIcon'
import type {InboxItem} from './inboxItems'

type Props = {item: InboxItem; isDeleting: boolean; onOpen: () => void; onDelete: () => void}

/** A row of the inbox. In deletion mode, it has a delete button on the left. */
export function InboxRow({item, isDeleting, onOpen, onDelete}: Props) {
  // Items without a time of day have a `day`. Their `date` is only for sorting.
  const {title, date, day = date, entry} = item
  const friendlyDate = useFriendlyDate()
  // With the id of the dot, screen readers say "New" when they read the texts of an unopened message.
  const newMarkerID = useId()
  const color = entry ? undefined : headingColorOnWhite()
  return (
    <View style={styles.row}>
      {isDeleting ? (
        <Touchable style={styles.left} accessibilityLabel={`Delete ${title || 'Message'}`} onPress={onDelete}>
          <Icon icon="delete" size={26} color={Glob.get('dangerRed')} />
        </Touchable>
      ) : (
        <View style={styles.left}>
          {entry?.unopened ? (
            <View
              id={newMarkerID}
              role="img"
              accessibilityLabel="New"
              style={[styles.dot, {backgroundColor: asTextOnWhite(appColorOnWhite())}]}
            />
          ) : null}
          <RowIcon item={item} />
        </View>
      )}
      <Touchable style={styles.texts} onPress={onOpen} {...(entry?.unopened && notificationHintProps(newMarkerID))}>
        <View style={styles.heading}>
          <Text numberOfLines={1} style={[styles.title, {color}]}>
            {truncate(title || 'Message', 24)}
          </Text>
          <Text style={styles.date}>{date.getTime() ? friendlyDate(day, {isLong: false}) : ''}</Text>
        </View>
        <Text style={[styles.body, {color}]}>{bodyOf(item)}</Text>
      </Touchable>
    </View>
  )
}

function bodyOf({body = '', feed, activity}: InboxItem) {
  if (activity) return `Latest Activity: ${body}`
  if (feed) return `Latest Message: ${feed.media ? 'Someone posted a photo' : truncate(body, 72)}`
  return truncate(body, 90)
}

/** An icon or picture that shows what the row is about. */
function RowIcon({item: {entry, feed, activity}}: {item: InboxItem}) {
  const color = headingColorOnWhite()
  if (feed) {
    const {icon = iconIDs['chat-outline'], iconURL} = feed.portal
    return <Icon icon={icon} iconURL={iconURL} size={24} color={color} />
  }
  if (activity) {
    const hasPhoto = activity.child.profile_photo?.includes('http')
    return hasPhoto ? <PersonAvatar person={activity.child} size={36} /> : <WFLogoIcon color={color} />
  }
  const gray = Glob.get('gray')
  if (entry?.stripeInvoiceID) return <Icon icon="money" size={24} color={gray} />
  // A notification keeps its bell when the member replies, which starts a chat.
  const kind = entry?.chat && !entry.notificationDetails ? 'chat' : 'bell'
  return (
    <Icon
      set="MaterialCommunityIcons"
      name={entry?.unopened ? kind : kind === 'chat' ? 'chat-outline' : 'bell-outline'}
      size={24}
      color={gray}
    />
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', borderBottomWidth: 1, borderBottomColor: 'rgba(0, 0, 0, 0.06)'},
  left: {width: 64, alignItems: 'center', justifyContent: 'center'},
  dot: {position: 'absolute', left: 6, top: '50%', width: 8, height: 8, marginTop: -4, borderRadius: 4},
  texts: {flex: 1, minHeight: 72, paddingVertical: 12, paddingRight: 16, justifyContent: 'center'},
  heading: {flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between', gap: 10},
  title: {flexShrink: 1, fontSize: 16, fontWeight: 'bold', color: palette.textPrimary},
  date: {fontSize: 12, color: palette.textMuted},
  body: {marginTop: 3, fontSize: 14, lineHeight: 19, color: palette.textSecondary},
})
