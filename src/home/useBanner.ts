import {useState} from 'react'
import type {Banner} from '#/core/records'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'

async function readBanner() {
  const banner = await Database.getHomescreenBanner().catch(() => null)
  return banner?.active === 'no' ? null : banner
}

/** What the app has to say to everybody, until the member closes it: a banner, null, or undefined at first. */
export function useBanner() {
  const {value, again} = useRead(readBanner, [])
  const [closed, setClosed] = useState<Banner | null>()
  return {banner: closed && closed === value ? null : value, refresh: again, close: () => setClosed(value)}
}
