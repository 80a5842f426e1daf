import {useCallback, useEffect, useRef, useState} from 'react'
import {Database} from '#/services/Database'
import {type Filters, noFilters} from './filterRows'

/** The admin's filters. They are stored in the admin's record, so that they apply on all devices. */
export function useFilters() {
  const [filters, setFilters] = useState(noFilters)
  const [hasLoaded, setHasLoaded] = useState(false)
  /** Filters changed on this screen. They take precedence over saved ones that load later. */
  const changed = useRef<Partial<Filters>>({})

  useEffect(() => {
    const showLoaded = (saved: Filters) => {
      setFilters(saved)
      setHasLoaded(true)
    }
    // Stores the loaded filters together with those that were changed meanwhile. If loading fails, nothing is stored
    // until the next change, so that just opening the screen doesn't overwrite the saved filters.
    Database.fetchBillingFilters().then(
      saved => showLoaded(save({...noFilters, ...saved, ...changed.current})),
      () => setHasLoaded(true),
    )
  }, [])

  const change = useCallback(
    (changes: Partial<Filters>) => {
      Object.assign(changed.current, changes)
      const next = {...filters, ...changes}
      setFilters(hasLoaded ? save(next) : next)
    },
    [filters, hasLoaded],
  )
  return {filters, change}
}

/** Stores the filters and returns them. If that fails, they still apply on this screen. */
function save(filters: Filters) {
  Database.setBillingFilters(filters).catch(() => {})
  return filters
}
