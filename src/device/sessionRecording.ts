import Smartlook from 'react-native-smartlook-analytics'

type Person = {id?: string; email?: string | null; name?: string | null}

/** Films the screen until the app ends, for the project's makers to watch. */
export async function recordSession(projectKey: string, {id, email, name}: Person) {
  const recorder = Smartlook.instance
  await recorder.preferences.setProjectKey(projectKey)
  await recorder.start()
  if (id) await recorder.user.setIdentifier(id)
  if (email) await recorder.user.setEmail(email)
  if (name) await recorder.user.setName(name)
}
