import {type ComponentType, type ReactElement, useEffect, useEffectEvent, useInsertionEffect, useState} from 'react'
import type {Navigation} from '#/core/routes'
import {tryAgain} from '#/core/tryAgain'
import {readAheadFor} from './readAheadFor'

/** What cancelling does: goes back from a screen, or closes a sheet. */
function wayOut(props: {navigation?: Navigation; onClose?: () => void}) {
  const {navigation, onClose} = props
  return navigation?.canGoBack() ? navigation.goBack : onClose
}

/**
 * A component whose code comes with its first use: it is all that its file exports. React's own `lazy` would keep it back
 * for a third of a second, even when the code is there at once.
 */
export function onDemand<Props extends object>(
  module: () => Promise<Record<string, ComponentType<Props>>>,
  meanwhile: ReactElement | null = null,
) {
  let Part: ComponentType<Props> | undefined
  let fetching: Promise<void> | undefined
  const load = async () => {
    Part = Object.values(await module())[0]
  }
  /**
   * Fetches the code, and asks to try again when that fails. Before the first screen `mayCancel` is false: there is
   * nothing to go back to.
   */
  const fetch = (mayCancel = true) => {
    fetching ??= tryAgain(load, mayCancel).finally(() => {
      fetching = undefined
    })
    return fetching
  }
  const prepare = () => void load().catch(() => {})

  // biome-ignore lint/correctness/noComponentHookFactories: modules call this once, at their top.
  function OnDemand(props: Props) {
    const route = 'route' in props ? props.route : undefined
    // Runs before the screen's own effects, which begin to read.
    useInsertionEffect(() => readAheadFor(route), [route])

    const [isThere, setIsThere] = useState(Part !== undefined)
    const leave = useEffectEvent(() => wayOut(props)?.())
    useEffect(() => {
      if (!isThere) fetch().then(() => setIsThere(true), leave)
    }, [isThere])
    return Part ? <Part {...props} /> : meanwhile
  }
  /** `fetch` asks to try again after a failure, `prepare` fails silently, and `load` rejects. */
  return Object.assign(OnDemand, {fetch, prepare, load})
}
