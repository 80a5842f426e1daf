import {useEffect, useState} from 'react'
import {Firebase} from '#/services/Firebase'

/** The app's own picture behind the tiles, if it has one. */
export function useBackgroundPicture() {
  const [uri, setURI] = useState<string>()
  useEffect(() => {
    Firebase.getMediaURLAsync('background.png').then(setURI, () => {})
  }, [])
  return uri
}
