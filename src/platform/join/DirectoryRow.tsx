import {memo} from 'react'
import {StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {AppButton} from '#/ui/AppButton'
import {FitText} from '#/ui/FitText'
import type {Entry, Row} from './directory'

type Props = {row: Row; onPress: (app: Entry) => void}

/** A row of the directory: an app, or the heading of a section. */
export const DirectoryRow = memo(function DirectoryRow({row, onPress}: Props) {
  const box = [styles.row, {height: heightOf(row)}]
  if ('app' in row) {
    const {app, name = app.name} = row
    return (
      <View style={box}>
        <AppButton app={{...app, name}} onPress={() => onPress(app)} />
      </View>
    )
  }
  return (
    <View style={box}>
      <FitText role="heading" aria-level={2} numberOfLines={linesOf(row.heading)} style={styles.heading}>
        {row.heading}
      </FitText>
    </View>
  )
})

const lineHeight = 40
const linesOf = (heading: string) => (heading.length > 30 ? 2 : 1)

/** The exact height of each row, so that a long list can calculate all positions. */
export const heightOf = (row: Row) => ('app' in row ? 59 : 25 + linesOf(row.heading) * lineHeight)

const styles = StyleSheet.create({
  // With larger system fonts, the text uses the empty space above it.
  row: {justifyContent: 'flex-end'},
  heading: {
    marginHorizontal: 25,
    fontSize: 30,
    lineHeight,
    fontWeight: 'bold',
    color: 'rgba(255, 255, 255, 0.6)',
    textAlign: Glob.deviceHasTabletDimensions() ? 'center' : 'left',
  },
})
