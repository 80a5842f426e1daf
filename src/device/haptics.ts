import * as feel from 'expo-haptics'

/** A phone without haptics feels nothing and tells nobody. */
const quietly = (signal: () => Promise<void>) => () => void signal().catch(() => {})

export const haptics = {
  light: quietly(() => feel.impactAsync(feel.ImpactFeedbackStyle.Light)),
  medium: quietly(() => feel.impactAsync(feel.ImpactFeedbackStyle.Medium)),
  heavy: quietly(() => feel.impactAsync(feel.ImpactFeedbackStyle.Heavy)),
  selection: quietly(feel.selectionAsync),
  success: quietly(() => feel.notificationAsync(feel.NotificationFeedbackType.Success)),
}
