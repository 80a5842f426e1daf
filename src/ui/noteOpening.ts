import {beginOpening} from '#/core/openings'

type Route = {name: string; params?: {navName?: string}}

/** A screen opens. What it read the last time is asked for at once; after some seconds it stands. */
export function noteOpening(opened: unknown) {
  // A home screen is remembered by the start.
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
