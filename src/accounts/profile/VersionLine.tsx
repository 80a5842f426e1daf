import {StyleSheet} from 'react-native'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Icon} from '#/ui/icons/Icon'
import {openAppStoreOrReload} from '#/ui/newerVersion'
import {useRead} from '#/ui/reading'
import {SettingsItem, settingsRed} from '#/ui/SettingsItem'
import {Text} from '#/ui/Text'
import {useIsOutdated} from '#/ui/useIsOutdated'

/** The versions of the app and the API, or a button to update the app if that is recommended. */
export function VersionLine() {
  const {value: serverVersion = 'Loading...'} = useRead(() => Database.fetchAPIVersion(), [])
  const isOutdated = useIsOutdated('recommended')
  const version = `App Version: ${Glob.get('appVersionFull')}`

  if (!isOutdated) {
    return (
      <Text style={styles.version}>
        {version} ✨ API Version: {serverVersion}
      </Text>
    )
  }
  return (
    <SettingsItem
      text={`${version} (update available!)`}
      icon={<Icon set="MaterialIcons" name="system-update" size={22} color={settingsRed} />}
      isRed
      onPress={openAppStoreOrReload}
    />
  )
}

const styles = StyleSheet.create({version: {marginTop: 10, fontSize: 11, color: Glob.get('gray'), textAlign: 'center'}})
