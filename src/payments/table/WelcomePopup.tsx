import {ScrollView, StyleSheet, View} from 'react-native'
import {BlurView} from '#/device/BlurView'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {Icon} from '#/ui/icons/Icon'
import {Modal} from '#/ui/Modal'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {build} from '#build/build'

const features = [
  ['table-large', 'Child-centered table for clear account management'],
  ['filter-variant', 'Advanced filtering and sorting capabilities'],
  ['chart-bar', 'Overviews to give you a birds-eye view of your school'],
  ['cursor-default-click-outline', "Everything's clickable—take action on visual insights"],
] as const

const color = Glob.get('vantiloColor')
const title = 'Welcome to the new billing experience!'

type Props = {
  onStart: () => void
  /** Called when the user presses the back button. Must leave the billing screen, since the popup can't be skipped. */
  onLeave: () => void
}

/** Introduces the new billing screen to an admin who opens it for the first time. */
export const WelcomePopup = ({onStart, onLeave}: Props) => (
  <Modal transparent visible statusBarTranslucent label={title} onRequestClose={onLeave}>
    <ScrollView style={styles.backdrop} contentContainerStyle={styles.middle}>
      <BlurView intensity={60} style={styles.panel}>
        <View style={styles.badge}>
          <Icon set="MaterialCommunityIcons" name="creation" size={30} color="#805AD5" />
        </View>
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.text}>
          We listened to your feedback and we've redesigned the Vantilo billing dashboard with powerful new features:
        </Text>
        <View style={styles.news}>
          {features.map(([icon, text]) => (
            <View key={icon} style={styles.line}>
              <Icon set="MaterialCommunityIcons" name={icon} size={20} color="#1B8A50" />
              <Text style={styles.lineText}>{text}</Text>
            </View>
          ))}
        </View>
        <Text style={styles.text}>
          Have feedback? We'd love to hear from you at <Text style={styles.address}>{build.supportEmail}</Text>
        </Text>
        <Button
          text="Let's get started"
          icon={{set: 'MaterialIcons', name: 'arrow-forward'}}
          color={color}
          style={styles.button}
          onPress={onStart}
        />
      </BlurView>
    </ScrollView>
  </Modal>
)

const styles = StyleSheet.create({
  backdrop: {backgroundColor: 'rgba(0, 0, 0, 0.5)'},
  // Scrolls, since small phones can't show all of it.
  middle: {flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 20},
  panel: {
    width: '100%',
    maxWidth: 500,
    alignItems: 'center',
    gap: 14,
    padding: 24,
    borderRadius: 20,
    backgroundColor: 'rgba(255, 255, 255, 0.94)',
    overflow: 'hidden',
  },
  badge: {
    width: 60,
    height: 60,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 30,
    backgroundColor: '#F3E8FF',
  },
  title: {fontSize: 22, fontWeight: 'bold', textAlign: 'center', color: palette.cardTitle},
  text: {fontSize: 15, lineHeight: 21, textAlign: 'center', color: palette.cardText},
  news: {width: '100%', gap: 10},
  line: {flexDirection: 'row', alignItems: 'center', gap: 10},
  lineText: {flex: 1, fontSize: 15, lineHeight: 20, color: palette.cardTitle},
  address: {fontWeight: 'bold', color},
  button: {width: '100%'},
})
