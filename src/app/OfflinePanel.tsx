import {Image, StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {Icon} from '#/ui/icons/Icon'
import {Text} from '#/ui/Text'
import {useNavigation} from '#/ui/useNavigation'
import {build} from '#build/build'
import icon from '#build/icon.png'

export function OfflinePanel() {
  const navigation = useNavigation()
  return (
    <View style={styles.panel}>
      <View>
        <Image source={icon} style={styles.icon} />
        <View style={styles.badge}>
          <Icon icon={iconIDs['wifi-off']} size={30} color="white" />
        </View>
      </View>
      <Text style={[styles.text, {fontWeight: 'bold'}]}>It looks like you're not connected to the internet.</Text>
      {Glob.get('appIsRidgecombe') ? (
        <>
          <Text style={styles.text}>Don't worry, you can still check in at a resort without internet.</Text>
          <Button
            text="Check In"
            color="#122C3E"
            style={{marginTop: 20}}
            onPress={() => navigation.push('placecheckin')}
          />
        </>
      ) : (
        <Text style={styles.text}>
          {build.name} needs the internet to work. Double-check your network connection. Once you're connected, close
          and reopen this app.
        </Text>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  panel: {margin: 20, padding: 20, borderRadius: 10, backgroundColor: 'rgba(255,255,255,0.94)', alignItems: 'center'},
  icon: {width: 100, height: 100, borderRadius: 23},
  badge: {
    position: 'absolute',
    top: -10,
    right: -10,
    padding: 10,
    borderRadius: 100,
    backgroundColor: Glob.get('vantiloRed'),
  },
  text: {marginTop: 20, textAlign: 'center'},
})
