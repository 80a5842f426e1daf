import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {openURL} from '#/core/openURL'
import {Rex} from '#/services/Rex'
import {Icon} from '#/ui/icons/Icon'
import {asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'

type Props = {
  label: string
  /** By its name among the material icons, before the label. */
  icon?: string
  /** The value: a text, or whatever else says it. */
  children?: ReactNode
  /** The value's. */
  color?: string
  /** The address that the value opens. */
  url?: string
  /** No rule below it: it is the last one, or something belongs to it. */
  isLast?: boolean
}

/** One fact of a bill, payment or subscription: what it is on the left, the value on the right. */
export function DetailRow({label, icon, children, color, url, isLast}: Props) {
  const linkColor = asTextOnWhite(Rex.getConfig()?.colors?.button || '#4299E1')
  const value = (ink = '#2D3748') =>
    typeof children === 'string' ? <Text style={[styles.value, {color: ink}]}>{children}</Text> : children
  return (
    <View style={[styles.row, !isLast && styles.ruled]}>
      {icon ? <Icon set="MaterialIcons" name={icon} size={18} color="#718096" /> : null}
      <Text style={styles.label}>{label}</Text>
      {url ? (
        <Touchable role="link" hitSlop={10} style={styles.link} onPress={() => openURL(url)}>
          {value(linkColor)}
          <Icon icon="d24166f4-d993-4d3a-8692-ae839b70b6af" size={14} color={linkColor} />
        </Touchable>
      ) : (
        value(color && asTextOnWhite(color))
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 10},
  ruled: {borderBottomWidth: 1, borderBottomColor: '#EDF2F7'},
  label: {marginRight: 8, fontSize: 15, color: '#5D6B7E'},
  value: {flex: 1, fontSize: 15, fontWeight: '500', textAlign: 'right'},
  link: {flex: 1, flexDirection: 'row', alignItems: 'center', gap: 6},
})
