import * as expoHaptics from 'expo-haptics'

/** Ignores errors, since some devices have no haptics. */
const quietly = (vibrate: () => Promise<void>) => () => void vibrate().catch(() => {})

export const haptics = {
  light: quietly(() => expoHaptics.impactAsync(expoHaptics.ImpactFeedbackStyle.Light)),
  medium: quietly(() => expoHaptics.impactAsync(expoHaptics.ImpactFeedbackStyle.Medium)),
  heavy: quietly(() => expoHaptics.impactAsync(expoHaptics.ImpactFeedbackStyle.Heavy)),
  selection: quietly(expoHaptics.selectionAsync),
  success: quietly(() => expoHaptics.notificationAsync(expoHaptics.NotificationFeedbackType.Success)),
}
