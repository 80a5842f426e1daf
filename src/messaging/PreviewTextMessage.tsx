import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {HelpText} from '#/ui/HelpText'
import {Text} from '#/ui/Text'
import {withBold} from '#/ui/withBold'
import phoneTextScreen from '#resources/pictures/phoneTextScreen.png'

type Props = {message: string; isTruncated?: boolean}

/** Shows a text message as it will appear on a phone. */
export const PreviewTextMessage = ({message, isTruncated}: Props) => (
  <>
    <View style={styles.phone}>
      <Image source={phoneTextScreen} style={styles.picture} />
      <ScrollView style={styles.screen} nestedScrollEnabled>
        <View style={styles.bubble}>
          <Text style={styles.text}>{message}</Text>
        </View>
      </ScrollView>
    </View>
    {isTruncated ? (
      <HelpText
        noteStyle
        text={withBold(
          `*Your text message is truncated because it's longer than ${Glob.get('maxTextMessageCharacters')} characters.* Consider making your message shorter.`,
        )}
      />
    ) : null}
  </>
)

const width = Math.min(400, 0.7 * Glob.get('dimensions').width)
const height = (width * 1345) / 683

const styles = StyleSheet.create({
  phone: {width, alignSelf: 'center', marginTop: 10},
  picture: {width, height},
  screen: {position: 'absolute', top: 0.175 * height, width: 0.8 * width, height: 0.42 * height, alignSelf: 'center'},
  bubble: {width: 0.68 * width, padding: 10, borderRadius: 14, borderBottomLeftRadius: 0, backgroundColor: '#e5e5ea'},
  text: {fontSize: 11.5, color: 'black'},
})
