import {Image, StyleSheet, View} from 'react-native'
import {truncate} from '#/core/text'
import {Glob} from '#/services/Glob'
import {HelpText} from '#/ui/HelpText'
import {Text} from '#/ui/Text'
import phoneLockScreen from '#resources/pictures/phoneLockScreen.png'

type Props = {title?: string | null; body?: string | null}

/** How many characters of title and text a lock screen shows. */
const maxShown = {title: 34, body: 148}

/** Shows a push notification as it will appear on a lock screen. */
export const PreviewPushNotification = ({title, body}: Props) => (
  <>
    <View style={styles.phone}>
      <Image source={phoneLockScreen} style={styles.picture} />
      <View style={styles.card}>
        <View style={styles.appIcon} />
        <View style={styles.words}>
          <Text style={[styles.text, {fontWeight: 'bold'}]}>
            {truncate(title || 'Example Notification', maxShown.title)}
          </Text>
          <Text style={styles.text}>{truncate(body ?? '', maxShown.body)}</Text>
        </View>
      </View>
    </View>
    {(title ?? '').length >= maxShown.title || (body ?? '').length >= maxShown.body ? (
      <HelpText noteStyle text="Recipients can expand the notification to read more." />
    ) : null}
  </>
)

const width = Math.min(400, 0.9 * Glob.get('dimensions').width)

const styles = StyleSheet.create({
  phone: {width, alignSelf: 'center', marginTop: 10},
  picture: {width, height: (width * 1210) / 1352},
  card: {
    position: 'absolute',
    bottom: 10,
    width: 0.8 * width,
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 10,
    borderRadius: 16,
    backgroundColor: 'white',
  },
  appIcon: {width: 0.08 * width, height: 0.08 * width, borderRadius: 6, backgroundColor: Glob.get('very light gray')},
  words: {flex: 1},
  text: {fontSize: 12, color: 'black'},
})
