import Smartlook from 'react-native-smartlook-analytics'

type Person = {id?: string; email?: string | null; name?: string | null}

/** Records the screen until the app ends, so that the developers can watch how people use the app. */
export async function recordSession(projectKey: string, {id, email, name}: Person) {
  const recorder = Smartlook.instance
  await recorder.preferences.setProjectKey(projectKey)
  await recorder.start()
  if (id) await recorder.user.setIdentifier(id)
  if (email) await recorder.user.setEmail(email)
  if (name) await recorder.user.setName(name)
}
