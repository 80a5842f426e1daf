import type {ReactNode} from 'react'
import {StyleSheet} from 'react-native'
import {MissingParamsNotice} from '#/ui/MissingParamsNotice'
import {palette} from '#/ui/palette'
import {ScreenContainer} from '#/ui/ScreenContainer'
import type {FrameProps} from '#/ui/ScreenFrame'

type Props = FrameProps & {
  /** Null if the screen was opened without a record. */
  children: ReactNode
}

/** The screen of an invoice, payment or subscription: white cards, then actions. */
export const DetailScreen = ({children, ...frame}: Props) => (
  <ScreenContainer outerStyle={styles.page} {...frame}>
    {children ?? <MissingParamsNotice />}
  </ScreenContainer>
)

const styles = StyleSheet.create({
  page: {backgroundColor: palette.paleBackground},
})
