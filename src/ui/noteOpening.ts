import {beginOpening} from '#/core/openings'

type Route = {name: string; params?: {navName?: string}}

/**
 * When a screen opens, reads at once what it read the last time. What it reads now is remembered after some seconds.
 */
export function noteOpening(opened: unknown) {
  // Start-up does this for the home screen.
  const {name, params} = Object(opened) as Partial<Route>
  if (!name || name === 'root') return
  const opening = params?.navName ? `${name}-${params.navName}` : name
  beginOpening(opening)
  const repeat = async () => {
    const {Database} = await import('#/services/Database')
    setTimeout(() => Database.rememberOpening(opening).catch(() => {}), 5000)
    await Database.repeatOpening(opening)
  }
  repeat().catch(() => {})
}
