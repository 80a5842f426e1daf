import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'

async function readBanner() {
  const banner = await Database.getHomescreenBanner().catch(() => null)
  return banner?.active === 'no' ? null : banner
}

/** The app's banner: null if there is none or the member has closed it, undefined while it is loading. */
export function useBanner() {
  const {value, refetch, setValue} = useRead(readBanner, [])
  return {banner: value, refetch, close: () => setValue(null)}
}
