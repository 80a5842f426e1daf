import {type ComponentType, type ReactElement, useEffect, useEffectEvent, useInsertionEffect, useState} from 'react'
import {retryWithAlert} from '#/core/retryWithAlert'
import type {Navigation} from '#/core/routes'
import {prefetchAndTraceReads} from './prefetchAndTraceReads'

/** Returns the function that cancels loading: it goes back from a screen, or closes a sheet. */
function cancelActionOf(props: {navigation?: Navigation; onClose?: () => void}) {
  const {navigation, onClose} = props
  return navigation?.canGoBack() ? navigation.goBack : onClose
}

/**
 * Returns a component whose code is loaded on first use. The file that `module` imports may export nothing else.
 * React's `lazy` would show the fallback for a third of a second, even if the code arrives sooner.
 */
export function lazyComponent<Props extends object>(
  module: () => Promise<Record<string, ComponentType<Props>>>,
  fallback: ReactElement | null = null,
) {
  let LoadedComponent: ComponentType<Props> | undefined
  let currentRequest: Promise<void> | undefined
  const load = async () => {
    LoadedComponent = Object.values(await module())[0]
  }
  /**
   * Loads the code, and offers to try again if that fails. `canCancel` is false before the first screen, since there is
   * nothing to go back to.
   */
  const fetch = (canCancel = true) => {
    currentRequest ??= retryWithAlert(load, canCancel).finally(() => {
      currentRequest = undefined
    })
    return currentRequest
  }
  const preload = () => void load().catch(() => {})

  // biome-ignore lint/correctness/noComponentHookFactories: modules call this once, at their top.
  function LazyComponent(props: Props) {
    const route = 'route' in props ? props.route : undefined
    // Prefetches in an insertion effect, since that runs before the screen's own effects start reading.
    useInsertionEffect(() => prefetchAndTraceReads(route), [route])

    const [isLoaded, setIsLoaded] = useState(LoadedComponent !== undefined)
    const cancel = useEffectEvent(() => cancelActionOf(props)?.())
    useEffect(() => {
      if (isLoaded) return
      let isOpen = true
      fetch().then(
        () => setIsLoaded(true),
        // If the user has already left this screen, going back would close another one.
        () => isOpen && cancel(),
      )
      return () => {
        isOpen = false
      }
    }, [isLoaded])
    return LoadedComponent ? <LoadedComponent {...props} /> : fallback
  }
  /** `fetch` offers to try again after a failure, `preload` ignores it, and `load` rejects. */
  return Object.assign(LazyComponent, {fetch, preload, load})
}
