import {Share} from 'react-native'

/** Opens the system's share sheet. Returns whether the user shared the text. On Android, the result is always true. */
export async function share(message: string) {
  const {action} = await Share.share({message})
  return action === Share.sharedAction
}
