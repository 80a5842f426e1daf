import {useDeferredValue, useMemo, useState} from 'react'
import {searchItems} from '#/core/search'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {namedGroups} from '../namedGroups'
import {
  describeMembers,
  type Entry,
  filterMembers,
  type Limits,
  noFilters,
  type SortBy,
  sortMembers,
} from './filterMembers'

async function readAccountTypes() {
  const types = await Database.fetchAllAccountTypeDetails()
  return types && Object.entries(types).map(([key, {title}]) => ({value: key, text: title || key}))
}

async function readGroups() {
  const [groups, order] = await Promise.all([Database.getAllUserGroups(), Database.getAllUserGroupsDisplayOrder()])
  return groups && namedGroups(groups, order).map(({key, name}) => ({value: key, text: name}))
}

/**
 * Filters, searches and sorts the members. `suffix` is the end of the phrase that describes them, such as "who opened
 * this app".
 */
export function useFilteredMembers(
  entries: Entry[],
  {filteredUserIDs, filteredUserIDsToExclude}: Limits,
  suffix?: string,
) {
  const accountTypes = useRead(readAccountTypes, []).value
  const groups = useRead(readGroups, []).value
  const [filters, setFilters] = useState(noFilters)
  const [sortBy, setSortBy] = useState<SortBy>('name')
  const [searchText, setSearchText] = useState('')
  // The rows are updated after the text field, so that typing stays fast.
  const deferredSearchText = useDeferredValue(searchText)

  const limits = useMemo(
    () => ({filteredUserIDs, filteredUserIDsToExclude}),
    [filteredUserIDs, filteredUserIDsToExclude],
  )
  const filtered = useMemo(() => filterMembers(entries, filters, limits), [entries, filters, limits])
  const sorted = useMemo(() => sortMembers(filtered, sortBy), [filtered, sortBy])
  const matches = useMemo(
    () => (deferredSearchText ? searchItems(sorted, deferredSearchText, 'searchableText') : sorted),
    [sorted, deferredSearchText],
  )

  const count = filtered.length
  const phrase = describeMembers(count, filters, limits, {
    accountType: accountTypes?.find(({value}) => value === filters.accountType)?.text,
    group: groups?.find(({value}) => value === filters.group)?.text,
    suffix,
  })
  return {
    matches,
    setSearchText,
    summary: {count, phrase},
    filtering: {accountTypes, groups, filters, setFilters, sortBy, setSortBy},
  }
}
