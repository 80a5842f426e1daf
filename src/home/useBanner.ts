import {useCallback, useEffect, useState} from 'react'
import type {Banner} from '#/blocks/BannerMessage'
import {Database} from '#/services/Database'
import {stayingInThisApp} from './stayingInThisApp'

/** What the app has to say to everybody, until the member closes it. */
export function useBanner() {
  const [banner, setBanner] = useState<Banner | null>(null)
  const [isStillHere] = useState(stayingInThisApp)

  const refresh = useCallback(() => {
    const show = (stored: object | null) => {
      const read = stored as Banner | null
      if (isStillHere()) setBanner(read?.active === 'no' ? null : read)
    }
    Database.getHomescreenBanner(show).catch(() => {})
  }, [isStillHere])
  useEffect(refresh, [refresh])

  return {banner, refresh, close: () => setBanner(null)}
}
