import {useState} from 'react'
import type {Banner} from '#/blocks/BannerMessage'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'

const readBanner = () =>
  new Promise<Banner | null>(show => {
    const open = (stored: Banner | null) => show(stored?.active === 'no' ? null : stored)
    Database.getHomescreenBanner(stored => open(stored as Banner | null)).catch(() => show(null))
  })

/** What the app has to say to everybody, until the member closes it: a banner, null, or undefined at first. */
export function useBanner() {
  const {value, again} = useRead(readBanner, [])
  const [closed, setClosed] = useState<Banner | null>()
  return {banner: closed && closed === value ? null : value, refresh: again, close: () => setClosed(value)}
}
