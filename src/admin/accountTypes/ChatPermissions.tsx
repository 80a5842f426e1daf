import {ScrollView, StyleSheet, View} from 'react-native'
import type {AccountType} from '#/core/records'
import {capitalize} from '#/core/text'
import {Button} from '#/ui/Button'
import {Checkbox} from '#/ui/Checkbox'
import {palette} from '#/ui/palette'
import {titleWithArticle} from './texts'

type Permissions = AccountType['chatPermissions']
type Props = {
  permissions: Permissions
  accountTypes: Record<string, AccountType>
  onChange: (permissions: Permissions) => void
}

/**
 * Sets with whom members of an account type may start chats: with everybody, with nobody, or with some account types.
 */
export function ChatPermissions({permissions, accountTypes, onChange}: Props) {
  if (permissions === true) {
    const everyType = Object.fromEntries(Object.keys(accountTypes).map(key => [key, true]))
    return (
      <Button
        small
        outline
        color={palette.textMuted}
        text="Limit Chat Permissions"
        style={styles.limit}
        onPress={() => onChange({accountTypes: everyType})}
      />
    )
  }
  // The button above this component turns chats on.
  if (!permissions) return null
  const allowed = permissions.accountTypes ?? {}
  return (
    <>
      <ScrollView nestedScrollEnabled style={styles.list}>
        {Object.entries(accountTypes).map(([key, {title}]) => (
          <Checkbox
            key={key}
            checked={Boolean(allowed[key])}
            text={capitalize(titleWithArticle(title || key))}
            onChange={isAllowed => onChange({...permissions, accountTypes: {...allowed, [key]: isAllowed}})}
          />
        ))}
        <Checkbox checked={false} text="Anyone" onChange={() => onChange(true)} />
        <Checkbox checked={false} text="No one" onChange={() => onChange(false)} />
      </ScrollView>
      {Object.keys(accountTypes).length > 7 ? <View style={styles.more} /> : null}
    </>
  )
}

const styles = StyleSheet.create({
  limit: {width: 250, alignSelf: 'flex-start', marginHorizontal: 0},
  list: {maxHeight: 300, marginTop: 8},
  // This shadow hints that the list scrolls.
  more: {height: 1, backgroundColor: '#e5e5e5', boxShadow: '0 -3px 6px rgba(0, 0, 0, 0.25)'},
})
