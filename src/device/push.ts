const service = () => import('expo-notifications')

export async function readPushPermission() {
  const {status, canAskAgain} = await (await service()).getPermissionsAsync()
  return {status: String(status), canAskAgain}
}

export async function askForPushPermission() {
  const {status} = await (await service()).requestPermissionsAsync()
  return String(status)
}

/** The address that pushes to this device are sent to. */
export async function fetchPushToken(projectId: string) {
  const {data} = await (await service()).getExpoPushTokenAsync({projectId})
  return data
}

/** Tells every push that somebody opens. */
export async function listenToOpenedPushes(tell: (push: object) => void) {
  const {addNotificationResponseReceivedListener} = await service()
  addNotificationResponseReceivedListener(({notification}) => tell(notification))
}
