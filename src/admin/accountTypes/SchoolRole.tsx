import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {AccountType} from '#/core/records'
import {Dropdown} from '#/ui/Dropdown'
import {HelpText} from '#/ui/HelpText'
import {Icon} from '#/ui/icons/Icon'
import {SectionHeading} from '#/ui/SectionHeading'
import {Touchable} from '#/ui/Touchable'
import {WFLogoIcon} from '#/ui/WFLogoIcon'

type Role = NonNullable<AccountType['wfRole']>

const roles = [
  {value: 'NONE', text: '(Not linked)'},
  {value: 'parent', text: 'Parent'},
  {value: 'teacher', text: 'Teacher'},
  {value: 'admin', text: 'Admin'},
  {value: 'family_member', text: 'Family Member'},
] satisfies {value: Role | 'NONE'; text: string}[]

/** Links the account type with a role at the connected school. People with that role get this type by default. */
export function SchoolRole({role, onChange}: {role?: Role | null; onChange: (role: Role | null) => void}) {
  const [showsHelp, setShowsHelp] = useState(false)
  return (
    <>
      <View style={styles.row}>
        <SectionHeading style={styles.heading}>Wrenfield Role </SectionHeading>
        <WFLogoIcon size={10} />
        {showsHelp ? null : (
          <Touchable accessibilityLabel="What is this?" style={styles.ask} onPress={() => setShowsHelp(true)}>
            <Icon set="Feather" name="help-circle" size={18} color="#777" />
          </Touchable>
        )}
      </View>
      {showsHelp ? (
        <HelpText text="If you want, you can link this account type to a specific Wrenfield role. This will allow your app to auto-fill a member's account type if they sign in with their Wrenfield account." />
      ) : null}
      <Dropdown
        items={roles}
        value={role ?? 'NONE'}
        onSelect={newRole => onChange(newRole === 'NONE' ? null : (newRole as Role))}
      />
    </>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', marginTop: 24},
  heading: {marginTop: 0, marginBottom: 0},
  ask: {width: 36, height: 36, alignItems: 'center', justifyContent: 'center'},
})
