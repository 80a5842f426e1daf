/** Removes the number from the app's icon. */
export async function clearBadge() {
  const {setBadgeCountAsync} = await import('expo-notifications')
  await setBadgeCountAsync(0)
}
