import {beginTracingReads} from '#/core/readTrace'

type Route = {name: string; params?: {navName?: string}}

/** When a screen opens, prefetches what it read on its last visits, and records what it reads now. */
export function prefetchAndTraceReads(route: unknown) {
  const {name, params} = Object(route) as Partial<Route>
  // 'root' is the home screen. Start-up prefetches its data.
  if (!name || name === 'root') return
  const screen = params?.navName ? `${name}-${params.navName}` : name
  beginTracingReads(screen)
  const prefetch = async () => {
    const {Database} = await import('#/services/Database')
    // After five seconds, the screen has read what it shows.
    setTimeout(() => Database.saveTracedPaths(screen).catch(() => {}), 5000)
    await Database.prefetchTracedPaths(screen)
  }
  prefetch().catch(() => {})
}
