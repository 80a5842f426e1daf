import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'

type Props = {
  title: string
  /** Shown to the right of the title. */
  action?: ReactNode
  children?: ReactNode
}

/** One section of the invoice composer. */
export const Section = ({title, action, children}: Props) => (
  <View style={styles.section}>
    <View style={styles.head}>
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      {action}
    </View>
    {children}
  </View>
)

const styles = StyleSheet.create({
  section: {gap: 12},
  head: {
    minHeight: 40,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    columnGap: 12,
    rowGap: 8,
    paddingBottom: 8,
    borderBottomWidth: 1,
    borderBottomColor: palette.border,
  },
  // With large text on a narrow phone, the action wraps below the title, so that no word is broken.
  title: {flexGrow: 1, flexShrink: 1, flexBasis: 90, fontSize: 18, fontWeight: '600', color: palette.cardTitle},
})
