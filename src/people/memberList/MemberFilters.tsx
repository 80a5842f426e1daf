import {Analytics} from '#/services/Analytics'
import {Dropdown} from '#/ui/Dropdown'
import {anyGroup, anyType, type Filters, type SortBy} from './chooseMembers'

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
  /** Missing while they aren't known, and where there are none. */
  accountTypes?: Item<string>[] | null
  groups?: Item<string>[] | null
  hasInvitations: boolean
  allowSorting?: boolean
  sortBy: SortBy
  setSortBy: (sortBy: SortBy) => void
}

/** By what a list of members can be narrowed, and in which order it stands. */
export function MemberFilters({filters, setFilters, accountTypes, groups, hasInvitations, ...order}: FilterProps) {
  const narrow = (change: Partial<Filters>) => setFilters({...filters, ...change})
  return (
    <>
      {accountTypes ? (
        <Choice
          event="touch_userList_filterAccountType"
          items={[{value: anyType, text: 'Any account type'}, ...accountTypes]}
          value={filters.accountType}
          onChoose={accountType => narrow({accountType})}
        />
      ) : null}
      {groups ? (
        <Choice
          event="touch_userList_filterGroup"
          items={[{value: anyGroup, text: 'Any group'}, ...groups]}
          value={filters.group}
          onChoose={group => narrow({group})}
        />
      ) : null}
      <Choice
        event="touch_userList_filterAdminStatus"
        items={adminStatuses}
        value={filters.adminStatus}
        onChoose={adminStatus => narrow({adminStatus})}
      />
      {hasInvitations ? (
        <Choice
          event="touch_userList_filterInvitationStatus"
          items={invitationStatuses}
          value={filters.invitationStatus}
          onChoose={invitationStatus => narrow({invitationStatus})}
        />
      ) : null}
      {order.allowSorting ? (
        <Choice event="touch_userList_sortBy" items={orders} value={order.sortBy} onChoose={order.setSortBy} />
      ) : null}
    </>
  )
}

type ChoiceProps<Value> = {event: string; items: Item<Value>[]; value: Value; onChoose: (value: Value) => void}

function Choice<Value extends string>({event, items, value, onChoose}: ChoiceProps<Value>) {
  const choose = (chosen: string) => {
    const item = items.find(offered => offered.value === chosen)
    if (!item) return
    Analytics.logEvent(event, {value: item.value})
    onChoose(item.value)
  }
  return <Dropdown flexibleWidth placeholder={items[0]?.text} items={items} value={value} onSelect={choose} />
}
