import dayjs from 'dayjs'
import {StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {TouchableLink} from '#/ui/TouchableLink'
import type {ScheduledNotification} from './scheduled'

type Props = {
  event: ScheduledNotification
  onViewRecipients: () => void
  onEdit: () => void
  onDelete: () => void
}

export function ScheduledCard({event, onViewRecipients, onEdit, onDelete}: Props) {
  const {timestamp, failure, notification: {title, body, url} = {}} = event
  const time = dayjs(timestamp)
  return (
    <View style={Style.get('card')}>
      <View style={styles.top}>
        <Text style={styles.time}>
          {timestamp
            ? `Scheduled ${time.isAfter(dayjs()) ? 'for' : 'at'} ${time.format('MMM D, YYYY [at] h:mm A')}`
            : null}
        </Text>
        <Touchable accessibilityLabel="Delete" hitSlop={10} onPress={onDelete}>
          <Icon set="Feather" name="trash-2" size={20} color={Glob.get('dangerRed')} />
        </Touchable>
      </View>
      {failure ? <Text style={styles.failure}>This wasn't sent. {failure}</Text> : null}
      <Text style={styles.title}>{title}</Text>
      {body ? <Text style={styles.body}>{body}</Text> : null}
      {url ? (
        <View style={styles.link}>
          <Icon icon="link" size={16} color="gray" />
          <TouchableLink type="web" link={url} text={url} textStyle={styles.address} />
        </View>
      ) : null}
      <View style={styles.controls}>
        <CardButton text="View Recipients" icon="users" color={palette.textSecondary} onPress={onViewRecipients} />
        <CardButton
          text="Edit"
          icon="edit-2"
          color={asTextOnWhite(Rex.getConfig()?.colors?.button ?? palette.textSecondary)}
          onPress={onEdit}
        />
      </View>
    </View>
  )
}

type ButtonProps = {text: string; icon: string; color: string; onPress: () => void}

const CardButton = ({text, icon, color, onPress}: ButtonProps) => (
  <Touchable style={[styles.button, {borderColor: color}]} onPress={onPress}>
    <Icon set="Feather" name={icon} size={16} color={color} />
    <Text style={{color}}>{text}</Text>
  </Touchable>
)

const styles = StyleSheet.create({
  top: {flexDirection: 'row', justifyContent: 'space-between', alignItems: 'flex-start', gap: 12},
  time: {flex: 1, fontSize: 14, color: '#5D5D5C'},
  failure: {marginTop: 8, fontSize: 14, fontWeight: '600', color: Glob.get('dangerRed')},
  title: {marginTop: 8, fontSize: 18, fontWeight: 'bold', color: palette.textPrimary},
  body: {marginTop: 4, fontSize: 16, color: palette.textBody},
  link: {flexDirection: 'row', alignItems: 'center', gap: 6, marginTop: 8},
  address: {flexShrink: 1, minWidth: 0},
  controls: {flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginTop: 16},
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingVertical: 8,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: 20,
  },
})
