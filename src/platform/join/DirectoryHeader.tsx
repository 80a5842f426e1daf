/*
 * Draws the top of a platform screen: title, subtitle and then the children, such as a search
 * field. An empty title or a missing subtitle is left out entirely, so it takes no space.
 */
import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'

type Props = {title: string; subtitle?: string; children?: ReactNode}

export const DirectoryHeader = ({title, subtitle, children}: Props) => (
  <View style={styles.header}>
    {title ? (
      <Text role="heading" style={[Style.get('headerText'), styles.white]}>
        {title}
      </Text>
    ) : null}
    {subtitle ? <Text style={[styles.subtitle, styles.white]}>{subtitle}</Text> : null}
    {children}
  </View>
)

/**
 * The alignment is chosen once, when the module loads.
 */
const styles = StyleSheet.create({
  header: {
    marginHorizontal: 25,
    marginTop: 20,
    marginBottom: 10,
    alignItems: Glob.deviceHasTabletDimensions() ? 'center' : 'flex-start',
  },
  white: {color: 'white'},
  subtitle: {fontSize: 16},
})
