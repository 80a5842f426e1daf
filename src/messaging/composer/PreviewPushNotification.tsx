import {Image, StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {HelpText} from '#/ui/HelpText'
import {Text} from '#/ui/Text'
import phoneLockScreen from '#resources/pictures/phoneLockScreen.png'

type Props = {title?: string | null; body?: string | null}

/** The characters of title and text that a locked phone shows. */
const room = {title: 34, body: 148}

/** How a notification will look when it arrives. */
export const PreviewPushNotification = ({title, body}: Props) => (
  <>
    <View style={styles.phone}>
      <Image source={phoneLockScreen} style={styles.picture} />
      <View style={styles.card}>
        <View style={styles.appIcon} />
        <View style={styles.words}>
          <Text style={[styles.text, {fontWeight: 'bold'}]}>
            {Util.truncate(title || 'Example Notification', room.title)}
          </Text>
          <Text style={styles.text}>{Util.truncate(body ?? '', room.body)}</Text>
        </View>
      </View>
    </View>
    {(title ?? '').length >= room.title || (body ?? '').length >= room.body ? (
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
