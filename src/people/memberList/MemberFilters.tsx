import {Analytics} from '#/services/Analytics'
import {Dropdown} from '#/ui/Dropdown'
import {anyGroup, anyType, type Filters, type SortBy} from './filterMembers'

type Item<Value> = {value: Value; text: string}

const adminStatuses: Item<Filters['adminStatus']>[] = [
  {value: 'all', text: 'All admins & non-admins'},
  {value: 'admin', text: 'Admins'},
  {value: 'non-admin', text: 'Non-admins'},
]
const invitationStatuses: Item<Filters['invitationStatus']>[] = [
  {value: 'all', text: 'All current & invited members'},
  {value: 'current', text: 'Current'},
  {value: 'invited', text: 'Invited'},
]
const orders: Item<SortBy>[] = [
  {value: 'name', text: 'Sort by Name (A-Z)'},
  {value: 'joined', text: 'Sort by Date Joined'},
  {value: 'lastActivity', text: 'Sort by Last Activity'},
]

export type FilterProps = {
  filters: Filters
  setFilters: (filters: Filters) => void
  /** The options of these two filters. Missing while they are loading, or if the app has none. */
  accountTypes?: Item<string>[] | null
  groups?: Item<string>[] | null
  hasInvitations: boolean
  allowSorting?: boolean
  sortBy: SortBy
  setSortBy: (sortBy: SortBy) => void
}

/** The filters and the sort order of a member list. */
export function MemberFilters({filters, setFilters, accountTypes, groups, hasInvitations, ...sorting}: FilterProps) {
  const changeFilters = (change: Partial<Filters>) => setFilters({...filters, ...change})
  return (
    <>
      {accountTypes ? (
        <Dropdown
          flexibleWidth
          placeholder="Account type"
          items={[{value: anyType, text: 'Any account type'}, ...accountTypes]}
          value={filters.accountType}
          onSelect={withLogging('touch_userList_filterAccountType', accountType => changeFilters({accountType}))}
        />
      ) : null}
      {groups ? (
        <Dropdown
          flexibleWidth
          placeholder="Group"
          items={[{value: anyGroup, text: 'Any group'}, ...groups]}
          value={filters.group}
          onSelect={withLogging('touch_userList_filterGroup', group => changeFilters({group}))}
        />
      ) : null}
      <Dropdown
        flexibleWidth
        placeholder="Admins"
        items={adminStatuses}
        value={filters.adminStatus}
        onSelect={withLogging('touch_userList_filterAdminStatus', adminStatus => changeFilters({adminStatus}))}
      />
      {hasInvitations ? (
        <Dropdown
          flexibleWidth
          placeholder="Invitations"
          items={invitationStatuses}
          value={filters.invitationStatus}
          onSelect={withLogging('touch_userList_filterInvitationStatus', invitationStatus =>
            changeFilters({invitationStatus}),
          )}
        />
      ) : null}
      {sorting.allowSorting ? (
        <Dropdown
          flexibleWidth
          placeholder="Order"
          items={orders}
          value={sorting.sortBy}
          onSelect={withLogging('touch_userList_sortBy', sorting.setSortBy)}
        />
      ) : null}
    </>
  )
}

const withLogging =
  <Value,>(event: string, onSelect: (value: Value) => void) =>
  (value: Value) => {
    Analytics.logEvent(event, {value})
    onSelect(value)
  }
