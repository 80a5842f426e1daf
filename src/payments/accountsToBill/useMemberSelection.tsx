import {useCallback, useState} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import type {ListedMember} from '#/core/records'
import {Analytics} from '#/services/Analytics'
import {appColorOnWhite} from '#/ui/appColors'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {findBillableMembers} from './findBillableMembers'
import {MemberAccount} from './MemberAccount'
import {memberAccounts, methodOf} from './selectedAccounts'
import type {Selection} from './selection'
import type {Accounts} from './useAccounts'

/**
 * Selects members who are billed for themselves, not for a child. `onBegin` is called when the admin starts to search
 * or select.
 */
export function useMemberSelection({members, methods}: Accounts, onBegin: () => void): Selection {
  const [query, setQuery] = useState('')
  const [selectedMembers, setSelectedMembers] = useState<ReadonlyMap<string, ListedMember>>(new Map())
  const paymentMethods = methods.value ?? {}

  const toggle = useCallback(
    (member: ListedMember) => {
      Analytics.logEvent('touch_commerceBillSomeone_toggleUserSelection', {userID: member.uid})
      onBegin()
      setSelectedMembers(previous => {
        const next = new Map(previous)
        if (!next.delete(member.uid)) next.set(member.uid, member)
        return next
      })
    },
    [onBegin],
  )
  return {
    searchPlaceholder: 'Search by name or email',
    query,
    onSearch(text) {
      onBegin()
      setQuery(text)
    },
    wait: members,
    loadingView: (
      <View role="status" aria-busy style={styles.loading}>
        <ActivityIndicator aria-hidden size="large" color={appColorOnWhite()} />
        <Text style={styles.text}>Loading users...</Text>
      </View>
    ),
    rows: findBillableMembers(members.value ?? [], query).map(member => ({
      key: member.uid,
      content: (
        <MemberAccount
          member={member}
          method={methodOf(member, paymentMethods)}
          isSelected={selectedMembers.has(member.uid)}
          onPress={toggle}
        />
      ),
    })),
    emptyText: 'No users found',
    noun: 'app member',
    selectedAccounts: memberAccounts([...selectedMembers.values()], paymentMethods),
    deselect: billedAccounts =>
      setSelectedMembers(
        previous => new Map([...previous].filter(([uid]) => !billedAccounts.some(({userID}) => userID === uid))),
      ),
  }
}

const styles = StyleSheet.create({
  loading: {alignItems: 'center', gap: 12, paddingVertical: 60},
  text: {fontSize: 16, color: palette.cardTextMuted},
})
