import {StyleSheet} from 'react-native'
import {Glob} from '#/services/Glob'
import {ListScreen} from '#/ui/ListScreen'
import type {ListProps} from '#/ui/LongList'
import {palette} from '#/ui/palette'
import type {FrameProps} from '#/ui/ScreenFrame'

/** A screen with a list of cards. Only the visible ones are rendered. */
export const CardListScreen = <Row,>({style, ...page}: FrameProps & ListProps<Row>) => (
  <ListScreen outerStyle={styles.page} style={[styles.cards, style]} {...page} />
)

const styles = StyleSheet.create({
  page: {backgroundColor: palette.paleBackground},
  cards: {width: Glob.get('dimensions').width, alignSelf: 'center', paddingHorizontal: 16, paddingTop: 6},
})
