import {useCallback, useEffect, useState} from 'react'
import {Database} from '#/services/Database'
import {type Filters, noFilters} from './filterRows'

/** The admin's filters, kept in their record: they find them again on another phone. */
export function useFilters() {
  const [filters, setFilters] = useState(noFilters)
  const [hasLoaded, setHasLoaded] = useState(false)

  useEffect(() => {
    const keep = (saved: Filters) => {
      setFilters(saved)
      setHasLoaded(true)
    }
    // What couldn't be read isn't written over by opening the screen.
    Database.fetchBillingFilters().then(
      saved => keep(save({...noFilters, ...saved})),
      () => setHasLoaded(true),
    )
  }, [])

  const change = useCallback(
    (changes: Partial<Filters>) => {
      const next = {...filters, ...changes}
      setFilters(hasLoaded ? save(next) : next)
    },
    [filters, hasLoaded],
  )
  return {filters, change}
}

/** They hold here also when that fails. */
function save(filters: Filters) {
  Database.setBillingFilters(filters).catch(() => {})
  return filters
}
