import {StyleSheet, View} from 'react-native'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {WFLogoIcon} from '#/ui/WFLogoIcon'

/** A spinner in the middle of the screen while data of the connected school is loading. */
export const SchoolLoading = ({text}: {text?: string}) => (
  <View role="status" aria-busy style={styles.middle}>
    <WFLogoIcon spinning size={40} color={palette.cardTextMuted} />
    {text ? <Text style={styles.text}>{text}</Text> : null}
  </View>
)

const styles = StyleSheet.create({
  middle: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    paddingVertical: 60,
    paddingHorizontal: 30,
  },
  text: {fontSize: 16, textAlign: 'center', color: palette.cardTextMuted},
})
