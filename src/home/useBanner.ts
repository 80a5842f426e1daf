import {useCallback, useEffect, useState} from 'react'
import type {Banner} from '#/blocks/BannerMessage'
import {Database} from '#/services/Database'

/** What the app has to say to everybody, until the member closes it: a banner, null, or undefined at first. */
export function useBanner() {
  const [banner, setBanner] = useState<Banner | null>()

  const refresh = useCallback(() => {
    const show = (stored: object | null) => {
      const read = stored as Banner | null
      setBanner(read?.active === 'no' ? null : read)
    }
    Database.getHomescreenBanner(show).catch(() => setBanner(shown => shown ?? null))
  }, [])
  useEffect(refresh, [refresh])

  return {banner, refresh, close: () => setBanner(null)}
}
