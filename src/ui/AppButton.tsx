import {type StyleProp, StyleSheet, type ViewStyle} from 'react-native'
import type {AppMetadata} from '#/core/records'
import {Glob} from '#/services/Glob'
import {Button} from './Button'
import {shadow} from './Style'

type Props<App> = {
  app?: App
  onPress: (app: App) => void
  /** Shows a pulsing dot, which means that there is something new. */
  showNotification?: boolean
  /** For screen readers, if the button's appearance tells more than its text. */
  accessibilityLabel?: string
  style?: StyleProp<ViewStyle>
}

/** An app in a list of apps. */
export function AppButton<App extends AppMetadata & {userIsCreator?: boolean}>({
  app,
  onPress,
  showNotification,
  accessibilityLabel,
  style,
}: Props<App>) {
  if (!app) return null

  const {name = '', locked} = app
  const isUnpublished = app.userIsCreator && !app.public
  const label = locked ? `🔒 ${name}` : name

  return (
    <Button
      text={isUnpublished ? `✨ ${name} (unpublished)` : label}
      onPress={() => onPress(app)}
      showNotification={showNotification}
      accessibilityLabel={accessibilityLabel}
      style={[styles.button, isUnpublished && styles.unpublished, style]}
      textStyle={styles.label}
    />
  )
}

/**
 * The border of a highlighted app. The padding is smaller by the width of the border, so that the name doesn't move.
 */
export const appOutline = {borderWidth: 3, padding: 2}

const styles = StyleSheet.create({
  button: {
    width: '90%',
    maxWidth: 600,
    marginTop: 6,
    marginBottom: 3,
    backgroundColor: 'white',
    ...shadow(0.2, 4),
  },
  unpublished: {...appOutline, borderColor: '#F1D302'},
  label: {marginHorizontal: 15, textAlign: 'left', fontWeight: '500', color: Glob.get('primaryColor')},
})
