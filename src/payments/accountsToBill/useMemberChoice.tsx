import {useCallback, useState} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import type {ListedMember} from '#/core/records'
import {Analytics} from '#/services/Analytics'
import {accentColor} from '#/ui/accentColor'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import type {Choice} from './choice'
import {findMembers} from './findMembers'
import {MemberAccount} from './MemberAccount'
import {memberAccounts, methodOf} from './selectedAccounts'
import type {Accounts} from './useAccounts'

/** Selects members who are billed for themselves. `onBegin` is called when the admin starts to search or select. */
export function useMemberChoice({members, methods}: Accounts, onBegin: () => void): Choice {
  const [query, setQuery] = useState('')
  const [chosen, setChosen] = useState<ReadonlyMap<string, ListedMember>>(new Map())
  const known = methods.value ?? {}

  const toggle = useCallback(
    (member: ListedMember) => {
      Analytics.logEvent('touch_commerceBillSomeone_toggleUserSelection', {userID: member.uid})
      onBegin()
      setChosen(before => {
        const after = new Map(before)
        if (!after.delete(member.uid)) after.set(member.uid, member)
        return after
      })
    },
    [onBegin],
  )
  return {
    searchHint: 'Search by name or email',
    query,
    onSearch(text) {
      onBegin()
      setQuery(text)
    },
    wait: members,
    loading: (
      <View role="status" aria-busy style={styles.loading}>
        <ActivityIndicator aria-hidden size="large" color={accentColor()} />
        <Text style={styles.text}>Loading users...</Text>
      </View>
    ),
    rows: findMembers(members.value ?? [], query).map(member => ({
      key: member.uid,
      content: (
        <MemberAccount
          member={member}
          method={methodOf(member, known)}
          isChosen={chosen.has(member.uid)}
          onPress={toggle}
        />
      ),
    })),
    empty: 'No users found',
    noun: 'app member',
    chosen: memberAccounts([...chosen.values()], known),
    drop: billed => setChosen(now => new Map([...now].filter(([uid]) => !billed.some(({userID}) => userID === uid)))),
  }
}

const styles = StyleSheet.create({
  loading: {alignItems: 'center', gap: 12, paddingVertical: 60},
  text: {fontSize: 16, color: palette.cardTextMuted},
})
