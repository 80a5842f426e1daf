import type {ReactNode} from 'react'
import {StyleSheet} from 'react-native'
import {NothingHere} from '#/ui/NothingHere'
import {palette} from '#/ui/palette'
import {ScreenContainer} from '#/ui/ScreenContainer'
import type {FrameProps} from '#/ui/ScreenFrame'

type Props = FrameProps & {
  /** Null when the screen was opened without its record. */
  children: ReactNode
}

/** The page of one bill, payment or subscription: white cards, then what can be done. */
export const DetailScreen = ({children, ...frame}: Props) => (
  <ScreenContainer outerStyle={styles.page} {...frame}>
    {children ?? <NothingHere />}
  </ScreenContainer>
)

const styles = StyleSheet.create({
  page: {backgroundColor: palette.ground},
})
