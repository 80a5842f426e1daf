import type {ReactNode} from 'react'
import {StyleSheet} from 'react-native'
import {ScreenContainer} from '#/ui/ScreenContainer'
import type {FrameProps} from '#/ui/ScreenFrame'
import {Text} from '#/ui/Text'

type Props = FrameProps & {
  /** Null when the screen was opened without its record. */
  children: ReactNode
}

/** The page of one bill, payment or subscription: white cards, then what can be done. */
export const DetailScreen = ({children, ...frame}: Props) => (
  <ScreenContainer outerStyle={styles.page} {...frame}>
    {children ?? <Text style={styles.missing}>There's nothing to show here. Please go back and open it again.</Text>}
  </ScreenContainer>
)

const styles = StyleSheet.create({
  page: {backgroundColor: '#F7FAFC'},
  missing: {marginTop: 40, fontSize: 16, textAlign: 'center', color: '#5D6B7E'},
})
