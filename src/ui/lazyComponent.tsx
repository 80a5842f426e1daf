import {type ComponentType, type ReactElement, useEffect, useEffectEvent, useInsertionEffect, useState} from 'react'
import type {Navigation} from '#/core/routes'
import {tryAgain} from '#/core/tryAgain'
import {prefetchForScreen} from './prefetchForScreen'

/** What cancelling does: goes back from a screen, or closes a sheet. */
function wayOut(props: {navigation?: Navigation; onClose?: () => void}) {
  const {navigation, onClose} = props
  return navigation?.canGoBack() ? navigation.goBack : onClose
}

/**
 * A component whose code is loaded on first use. It must be the only export of its file. Unlike React's `lazy`, this
 * doesn't delay code that is available at once by a third of a second.
 */
export function lazyComponent<Props extends object>(
  module: () => Promise<Record<string, ComponentType<Props>>>,
  fallback: ReactElement | null = null,
) {
  let Part: ComponentType<Props> | undefined
  let fetching: Promise<void> | undefined
  const load = async () => {
    Part = Object.values(await module())[0]
  }
  /**
   * Loads the code, and offers to try again if that fails. `mayCancel` is false before the first screen, since there is
   * nothing to go back to.
   */
  const fetch = (mayCancel = true) => {
    fetching ??= tryAgain(load, mayCancel).finally(() => {
      fetching = undefined
    })
    return fetching
  }
  const preload = () => void load().catch(() => {})

  // biome-ignore lint/correctness/noComponentHookFactories: modules call this once, at their top.
  function LazyComponent(props: Props) {
    const route = 'route' in props ? props.route : undefined
    // An insertion effect runs before the screen's own effects, which start reading.
    useInsertionEffect(() => prefetchForScreen(route), [route])

    const [isThere, setIsThere] = useState(Part !== undefined)
    const leave = useEffectEvent(() => wayOut(props)?.())
    useEffect(() => {
      if (!isThere) fetch().then(() => setIsThere(true), leave)
    }, [isThere])
    return Part ? <Part {...props} /> : fallback
  }
  /** `fetch` offers to try again after a failure, `preload` ignores it, and `load` rejects. */
  return Object.assign(LazyComponent, {fetch, preload, load})
}
