import * as feel from 'expo-haptics'

/** Ignores errors, since some devices have no haptics. */
const quietly = (signal: () => Promise<void>) => () => void signal().catch(() => {})

export const haptics = {
  light: quietly(() => feel.impactAsync(feel.ImpactFeedbackStyle.Light)),
  medium: quietly(() => feel.impactAsync(feel.ImpactFeedbackStyle.Medium)),
  heavy: quietly(() => feel.impactAsync(feel.ImpactFeedbackStyle.Heavy)),
  selection: quietly(feel.selectionAsync),
  success: quietly(() => feel.notificationAsync(feel.NotificationFeedbackType.Success)),
}
