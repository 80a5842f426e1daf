import type {ReactElement} from 'react'
import {StyleSheet} from 'react-native'
import {Glob} from '#/services/Glob'
import {ListScreen} from '#/ui/ListScreen'
import type {FrameProps} from '#/ui/ScreenFrame'

/** A card, or a piece of a card that may be long. */
export type Part = {key: string; content: ReactElement}

type Props = FrameProps & {
  parts: Part[]
  /** Cards above them. */
  top?: ReactElement
}

/** A page of cards of which only what is in view is drawn. */
export const CardPage = ({parts, ...frame}: Props) => (
  <ListScreen
    outerStyle={styles.page}
    style={styles.cards}
    rows={parts}
    rowKey={keyOf}
    renderRow={contentOf}
    {...frame}
  />
)

const keyOf = ({key}: Part) => key
const contentOf = ({content}: Part) => content

const styles = StyleSheet.create({
  page: {backgroundColor: '#F7FAFC'},
  cards: {width: Glob.get('dimensions').width, alignSelf: 'center', paddingHorizontal: 16, paddingTop: 6},
})
