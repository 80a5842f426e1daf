import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {useHeadingColor} from '#/ui/background'
import {Text} from '#/ui/Text'

/** One link of a list, with its controls at the end. */
export const LinkRow = ({title, children}: {title: string; children: ReactNode}) => (
  <View style={styles.row}>
    <Text style={[styles.title, {color: useHeadingColor()}]}>{title}</Text>
    {children}
  </View>
)

const styles = StyleSheet.create({
  row: {
    width: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 52,
    paddingVertical: 10,
    // Aligned with the texts around the list.
    paddingHorizontal: '5%',
    borderBottomWidth: 1,
    borderBottomColor: Glob.get('very light gray'),
  },
  title: {flex: 1, fontSize: 20},
})
