import {useEffect, useState} from 'react'
import {Firebase} from '#/services/Firebase'

/** A picture that the app's makers uploaded, if there is one. */
export function useAppPicture(name: 'logo' | 'background') {
  const [uri, setURI] = useState<string>()
  useEffect(() => {
    Firebase.getMediaURLAsync(`${name}.png`).then(setURI, () => {})
  }, [name])
  return uri
}
