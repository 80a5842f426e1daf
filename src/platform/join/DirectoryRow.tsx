import {memo} from 'react'
import {StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {AppButton} from '#/ui/AppButton'
import {FitText} from '#/ui/FitText'
import type {Entry, Row} from './directory'

type Props = {row: Row; onPress: (app: Entry) => void}

/** An app, or the heading of a section. */
export const DirectoryRow = memo(function DirectoryRow({row, onPress}: Props) {
  if ('app' in row) {
    const {app, name = app.name} = row
    return (
      <View style={{height: appHeight}}>
        <AppButton app={{...app, name}} onPress={() => onPress(app)} />
      </View>
    )
  }
  return (
    <FitText role="heading" aria-level={2} numberOfLines={linesOf(row.heading)} style={styles.heading}>
      {row.heading}
    </FitText>
  )
})

const appHeight = 59
const lineHeight = 40
const linesOf = (heading: string) => (heading.length > 30 ? 2 : 1)

/** Known of every row, so that a long list can be scrolled at once. */
export const heightOf = (row: Row) => ('app' in row ? appHeight : 25 + linesOf(row.heading) * lineHeight)

const styles = StyleSheet.create({
  heading: {
    marginTop: 25,
    marginHorizontal: 25,
    fontSize: 30,
    lineHeight,
    fontWeight: 'bold',
    color: 'rgba(255, 255, 255, 0.6)',
    textAlign: Glob.deviceHasTabletDimensions() ? 'center' : 'left',
  },
})
