import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {AccountTypeWithKey, ScreenProps} from '#/core/routes'
import {AccountTypeButton} from '#/people/AccountTypeButton'
import {AuthScreenHeader, authBody} from '#/people/AuthScreenHeader'
import {fetchOfferedTypes, needsPasscode} from '#/people/offeredTypes'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {palette} from '#/ui/palette'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {useWhen} from '#/ui/useWhen'
import {openSignUp} from './openSignUp'

/** Lets new members choose their account type. Tapping one opens the next screen. */
export function PickAccountType({navigation, route}: ScreenProps<'pickAccountType'>) {
  const types = useRead(fetchOfferedTypes, [])
  const [selected, setSelected] = useState('')

  const pick = (type: AccountTypeWithKey) => {
    Analytics.logEvent('touch_userType_selectType', {type: type.key})
    setSelected(type.key)
    openSignUp(type, {...route?.params}, navigation.push)
  }

  // With only one type or none, there is nothing to choose. The next screen then replaces this one, so that Back
  // doesn't return here.
  useWhen(types.value, ([only, ...others]) => {
    if (others.length > 0 || !navigation.isFocused()) return
    if (only) return openSignUp(only, {...route?.params}, navigation.replace)
    Rex.setUserType('')
    navigation.replace('signup', {...route?.params})
  })

  const offeredTypes = types.value ?? []
  return (
    <ScreenContainer wait={types} style={styles.body}>
      {offeredTypes.length > 1 ? (
        <>
          <View style={authBody}>
            <AuthScreenHeader title="Welcome!" subtitle="Select the account type you most identify with." />
          </View>
          <View style={[styles.types, fitsRowsOfThree(offeredTypes.length) && styles.threes]}>
            {offeredTypes.map(type => (
              <AccountTypeButton
                key={type.key}
                type={type.key}
                title={titleOf(type)}
                icon={type.icon}
                iconURL={type.iconURL}
                outlineSelection
                selected={type.key === selected}
                textColor={palette.textSecondary}
                onPress={() => pick(type)}
              />
            ))}
          </View>
        </>
      ) : null}
    </ScreenContainer>
  )
}

const titleOf = (type: AccountTypeWithKey) => `${needsPasscode(type) ? '🔒 ' : ''}${type.title ?? type.key}`

const {width} = Glob.get('dimensions')
const threeButtons = 3 * Glob.get('widthOfUserTypeButton')

/** With five or six types, rows of four would leave one or two alone in the second row. */
const fitsRowsOfThree = (count: number) => (count === 5 || count === 6) && width > threeButtons

const styles = StyleSheet.create({
  body: {paddingTop: 0, paddingHorizontal: 0},
  types: {flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center'},
  threes: {marginHorizontal: (width - threeButtons) / 2 - 6},
})
