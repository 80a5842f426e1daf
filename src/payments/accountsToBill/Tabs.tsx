import {StyleSheet, View} from 'react-native'
import {appColorOnWhite} from '#/ui/appColors'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnWhite, blackOrWhiteOn} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'

const tabs = [
  {key: 'children', text: 'Child Accounts', icon: 'groups'},
  {key: 'members', text: 'App Members', icon: 'contacts'},
] as const

export type Tab = (typeof tabs)[number]['key']

/** Switches between children and members. */
export function Tabs({selected, onSelect}: {selected: Tab; onSelect: (tab: Tab) => void}) {
  // Black is for apps that have no colour of their own.
  const backgroundColor = appColorOnWhite('black')
  return (
    <View role="radiogroup" style={styles.bar}>
      {tabs.map(({key, text, icon}) => {
        const isSelected = key === selected
        const color = isSelected ? blackOrWhiteOn(backgroundColor) : asTextOnWhite(palette.cardText)
        return (
          <Touchable
            key={key}
            accessibilityRole="radio"
            aria-checked={isSelected}
            style={[styles.tab, isSelected && {backgroundColor}]}
            onPress={() => (isSelected ? undefined : onSelect(key))}
          >
            <Icon set="MaterialIcons" name={icon} size={18} color={color} />
            <Text style={[styles.text, {color}]}>{text}</Text>
          </Touchable>
        )
      })}
    </View>
  )
}

const styles = StyleSheet.create({
  bar: {flexDirection: 'row', marginHorizontal: 16, padding: 4, borderRadius: 12, backgroundColor: palette.borderLight},
  tab: {
    flex: 1,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 3,
    borderRadius: 9,
  },
  text: {flexShrink: 1, fontSize: 15, fontWeight: '600', textAlign: 'center'},
})
