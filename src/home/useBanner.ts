import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'

async function readBanner() {
  const banner = await Database.getHomescreenBanner().catch(() => null)
  return banner?.active === 'no' ? null : banner
}

/** What the app has to say to everybody, until the member closes it: a banner, null, or undefined at first. */
export function useBanner() {
  const {value, again, show} = useRead(readBanner, [])
  return {banner: value, refresh: again, close: () => show(null)}
}
