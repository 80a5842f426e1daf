import {useState} from 'react'
import {Database} from '#/services/Database'
import {School} from '#/services/School'
import {useRead} from '#/ui/reading'
import {readInThisApp} from './readInThisApp'

async function readBanner() {
  const banner = await Database.getHomescreenBanner().catch(() => null)
  return banner?.active === 'no' ? null : banner
}

/** The app's banner: null if there is none or the member has closed it, undefined while it is loading. */
export function useBanner() {
  const [appID] = useState(School.getDatabaseAppID)
  const {value, refetch, setValue} = useRead(() => readInThisApp(appID, readBanner), [appID])
  return {banner: value, refetch, close: () => setValue(null)}
}
