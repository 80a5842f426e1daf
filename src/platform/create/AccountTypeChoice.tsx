import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {CommunityType} from '#/core/communityTypes'
import {AccountTypeButton} from '#/people/AccountTypeButton'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {FieldHeading} from '#/ui/FieldHeading'
import {asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {maxAccountTypes, offeredAccountTypes} from './newApp'

type Props = {
  type: CommunityType
  color: string
  headerColor: string
  selected: string[]
  onChange: (selected: string[]) => void
}

/** The account types that the new app starts with. */
export function AccountTypeChoice({type, color, headerColor, selected, onChange}: Props) {
  const [offeredTypes] = useState(() => offeredAccountTypes(type))
  const [showsAll, setShowsAll] = useState(false)
  const toggle = (key: string) =>
    onChange(selected.includes(key) ? selected.filter(other => other !== key) : [...selected, key])

  return (
    <View style={styles.choice}>
      <FieldHeading
        text="What types of users will your app support?"
        description="You can fully customize these account types later."
        style={{color: headerColor}}
      />
      <View style={styles.types}>
        {offeredTypes.slice(0, showsAll ? undefined : 8).map(({key}) => (
          <AccountTypeButton
            key={key}
            type={key}
            selected={selected.includes(key)}
            backgroundColor="white"
            iconColor={color}
            textColor={asTextOnWhite('gray')}
            onPress={() => toggle(key)}
          />
        ))}
      </View>
      {showsAll ? null : <Button small text="Show all user types" color={color} onPress={() => setShowsAll(true)} />}
      {selected.length > maxAccountTypes ? (
        <Text role="alert" style={styles.tooMany}>
          You can only select up to {maxAccountTypes} account types
        </Text>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  choice: {marginTop: 20},
  // Four in a row.
  types: {
    width: Math.ceil(4 * Glob.get('widthOfUserTypeButton')),
    marginTop: 10,
    alignSelf: 'center',
    flexDirection: 'row',
    flexWrap: 'wrap',
  },
  tooMany: {color: '#F03738'},
})
