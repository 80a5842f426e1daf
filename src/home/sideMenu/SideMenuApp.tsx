/*
 * Draws one joined app as a row of the side menu. Remove mode changes the look and the label, but
 * a press calls the same `onPress`, so the caller must decide whether it opens or removes the app.
 */
import {StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {AppButton, appOutline} from '#/ui/AppButton'
import {Icon} from '#/ui/icons/Icon'
import type {JoinedApp} from './joinedApps'

type Props = {
  app: JoinedApp
  isCurrent: boolean
  isUnread: boolean
  isRemoveMode: boolean
  onPress: (app: JoinedApp) => void
}

export function SideMenuApp({app, isCurrent, isUnread, isRemoveMode, onPress}: Props) {
  // The current app can't be removed: in remove mode it turns gray and gets no trash icon.
  const isRemovable = isRemoveMode && !isCurrent
  const currentLabel = isCurrent ? `${app.name}, you are here` : undefined
  return (
    <View style={styles.row}>
      <AppButton
        app={app}
        onPress={onPress}
        showNotification={isUnread}
        accessibilityLabel={isRemovable ? `Remove ${app.name}` : currentLabel}
        style={[
          styles.button,
          isCurrent && (isRemoveMode ? styles.notRemovable : styles.current),
          isRemovable && styles.removable,
        ]}
      />
      {isRemovable ? (
        <View style={styles.trash}>
          <Icon set="FontAwesome" name="trash" size={18} color="red" />
        </View>
      ) : null}
    </View>
  )
}

/**
 * `trash` lies over the button's right end and lets touches through, so a tap on the icon still
 * presses the button.
 */
const styles = StyleSheet.create({
  row: {width: '100%', maxWidth: 600, paddingHorizontal: 15},
  button: {width: '100%'},
  current: {...appOutline, borderColor: Glob.get('primaryColor')},
  notRemovable: {backgroundColor: 'lightgray'},
  removable: {...appOutline, paddingRight: 20, borderColor: 'red'},
  trash: {position: 'absolute', top: 6, bottom: 3, right: 28, justifyContent: 'center', pointerEvents: 'none'},
})
