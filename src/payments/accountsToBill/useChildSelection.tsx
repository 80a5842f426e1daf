import {useCallback, useMemo, useState} from 'react'
import type {Child} from '#/core/partnerRecords'
import {canManageMembers} from '#/people/canManageMembers'
import {type ChildFilters, childStatuses, classroomPills, filterChildren} from '#/people/filterChildren'
import {SchoolLoading} from '#/people/SchoolLoading'
import {Analytics} from '#/services/Analytics'
import {useDialog} from '#/ui/AlertModal'
import {Pills} from '#/ui/Pills'
import {combineReads} from '#/ui/reading'
import {useNavigation} from '#/ui/useNavigation'
import {ChildAccount} from './ChildAccount'
import {childAccounts, methodOf, type SelectedChild} from './selectedAccounts'
import type {Selection} from './selection'
import type {Accounts} from './useAccounts'

const log = (action: string, details: object) => Analytics.logEvent(`touch_commerceBillSomeone_${action}`, details)

const defaultFilter = {classroom: 'all', status: 'current'} as const

/** Selects children of the connected school. Each is billed through the member who pays for them. */
export function useChildSelection(accounts: Accounts): Selection {
  const navigation = useNavigation()
  const showDialog = useDialog()
  const {members, methods, schoolConnection, children, classrooms, childPayers} = accounts
  const [query, setQuery] = useState('')
  const [filter, setFilter] = useState<Omit<ChildFilters, 'query'>>(defaultFilter)
  const [selectedChildren, setSelectedChildren] = useState<ReadonlyMap<number, Child>>(new Map())
  const paymentMethods = methods.value ?? {}
  const isPayerLoading = combineReads([members, childPayers, methods]).isLoading
  const membersByID = useMemo(() => new Map(members.value?.map(member => [member.uid, member])), [members.value])
  const payerOf = useCallback(
    ({id}: Child) => membersByID.get(childPayers.value?.[id]?.billingUserID ?? ''),
    [membersByID, childPayers.value],
  )
  const classroomNames = ({classroom_ids = []}: Child) =>
    classrooms.value && classroom_ids.flatMap(id => classrooms.value?.[id]?.name ?? []).join(', ')

  const assignPayer = (child: Child) => {
    log('setPaymentProfile', {childID: child.id})
    navigation.push('wfChildDetails', {
      childID: child.id,
      onUpdateChild() {
        // The edited child may not match the filters any more.
        setFilter(defaultFilter)
        void combineReads([children, classrooms]).refetch()
      },
      onUpdatePaymentProfile: () => void childPayers.refetch(),
    })
  }
  const toggle = (child: Child) => {
    log('toggleChildSelection', {childID: child.id})
    const payer = payerOf(child)
    if (!selectedChildren.has(child.id) && !payer) {
      const title = 'No Payment Profile'
      return showDialog(
        canManageMembers()
          ? {
              title,
              message: 'Please assign a payment profile for this child before billing their account.',
              cancel: {text: 'OK'},
              confirm: {text: 'Assign Payment Profile', onPress: () => assignPayer(child)},
            }
          : {title, message: 'Please ask an admin who manages members to assign one before billing this child.'},
      )
    }
    const nextSelection = new Map(selectedChildren)
    if (!nextSelection.delete(child.id) && payer) nextSelection.set(child.id, child)
    setSelectedChildren(nextSelection)
  }
  // The payer may have changed after the child was selected. The current payer is billed, whom the row shows, too.
  const childrenWithPayer = [...selectedChildren.values()].flatMap((child): SelectedChild[] => {
    const payer = payerOf(child)
    return payer ? [{child, payer}] : []
  })

  return {
    searchPlaceholder: 'Search by name',
    query,
    onSearch: setQuery,
    filters: (
      <>
        <Pills
          label="Classroom"
          pills={classroomPills(Object.values(classrooms.value ?? {}))}
          selected={filter.classroom}
          onSelect={classroom => {
            log('filterClassroom', {classroomID: classroom === 'all' ? classroom : Number(classroom)})
            setFilter({...filter, classroom})
          }}
        />
        <Pills
          label="Status"
          pills={childStatuses}
          selected={filter.status}
          onSelect={status => {
            log('filterStatus', {status})
            setFilter({...filter, status})
          }}
        />
      </>
    ),
    // The list is shown before the payers have loaded. But if they fail to load, the list fails, too. Otherwise no
    // child would seem to have a payer.
    wait: {
      ...combineReads([schoolConnection, children, members, childPayers]),
      isLoading: schoolConnection.isLoading || children.isLoading,
      refetch: combineReads([schoolConnection, children, members, childPayers, classrooms]).refetch,
    },
    loadingView: <SchoolLoading text="Loading children..." />,
    rows: filterChildren(children.value ?? [], {...filter, query: query.trim() && query}).map(child => {
      const payer = payerOf(child)
      return {
        key: String(child.id),
        content: (
          <ChildAccount
            child={child}
            classrooms={classroomNames(child)}
            payer={payer}
            method={methods.failure ? null : methodOf(payer, paymentMethods)}
            isLoading={isPayerLoading}
            isSelected={selectedChildren.has(child.id)}
            onPress={toggle}
          />
        ),
      }
    }),
    emptyText: 'No children found',
    noun: 'child account',
    selectedAccounts: childAccounts(childrenWithPayer, paymentMethods),
    deselect: billed =>
      setSelectedChildren(
        previous => new Map([...previous].filter(([id]) => !billed.some(({child}) => child?.id === id))),
      ),
  }
}
