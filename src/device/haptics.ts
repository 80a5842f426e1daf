import {ImpactFeedbackStyle, impactAsync, selectionAsync} from 'expo-haptics'

/** A phone without haptics feels nothing and tells nobody. */
export const haptics = {
  heavy: () => void impactAsync(ImpactFeedbackStyle.Heavy).catch(() => {}),
  selection: () => void selectionAsync().catch(() => {}),
}
