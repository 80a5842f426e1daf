import {Share} from 'react-native'

/** Opens the system's share sheet. Tells whether somebody was sent the text. */
export async function share(message: string) {
  const {action} = await Share.share({message})
  return action === Share.sharedAction
}
