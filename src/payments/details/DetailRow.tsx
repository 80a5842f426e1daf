import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import {openURL} from '#/core/openURL'
import {actionColor} from '#/money/actionColor'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'

type Props = {
  label: string
  /** Name of a material icon, shown before the label. */
  icon?: string
  value?: string | null
  /** Color of the value. */
  color?: string
  /** URL that opens when the value is pressed. */
  url?: string | null
  /** Shown instead of `value`, for example a button. */
  children?: ReactNode
}

/** One fact about an invoice, payment or subscription, with its label on the left. Hidden if there is no value. */
export function DetailRow({label, icon, value, color, url, children}: Props) {
  if (!value && !children) return null
  const linkColor = asTextOnWhite(actionColor())
  const text = (
    <Text
      style={[
        styles.value,
        color ? styles.marked : null,
        {color: url ? linkColor : asTextOnWhite(color ?? palette.cardTitle)},
      ]}
    >
      {value}
    </Text>
  )
  return (
    <View style={styles.row}>
      {icon ? <Icon set="MaterialIcons" name={icon} size={18} color={palette.cardTextMuted} /> : null}
      <Text style={styles.label}>{label}</Text>
      {url ? (
        <Touchable role="link" hitSlop={10} style={styles.link} onPress={() => openURL(url)}>
          {text}
          <Icon icon={iconIDs['external-link']} size={14} color={linkColor} />
        </Touchable>
      ) : (
        (children ?? text)
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingVertical: 12,
    borderTopWidth: 1,
    borderTopColor: palette.borderLight,
  },
  label: {marginRight: 8, fontSize: 15, color: palette.cardTextMuted},
  value: {flex: 1, minWidth: 0, fontSize: 15, fontWeight: '500', textAlign: 'right'},
  marked: {fontWeight: '600'},
  link: {flex: 1, flexDirection: 'row', alignItems: 'center', gap: 6},
})
