import type {ReactNode} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {BottomSheetModal} from '#/ui/BottomSheetModal'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'

type Props = {
  title: string
  onClose: () => void
  children: ReactNode
  /** Stays below the scrolling content. */
  footer?: ReactNode
}

/** A tall bottom sheet (`fullStyle`) with a title, for choices and forms. */
export const TitledSheet = ({title, onClose, children, footer}: Props) => (
  <BottomSheetModal
    fullStyle
    backgroundColor="white"
    onClose={onClose}
    content={
      <View style={styles.body}>
        <View style={styles.head}>
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
          <Touchable hitSlop={15} accessibilityLabel="Close" onPress={onClose}>
            <Icon set="MaterialIcons" name="close" size={24} color={palette.cardText} />
          </Touchable>
        </View>
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
          {children}
        </ScrollView>
        {footer}
      </View>
    }
  />
)

const styles = StyleSheet.create({
  body: {flex: 1, width: Glob.get('dimensions').width, maxWidth: '100%'},
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 20,
    paddingBottom: 14,
    borderBottomWidth: 1,
    borderBottomColor: palette.border,
  },
  title: {fontSize: 20, fontWeight: '600', color: palette.cardTitle},
  content: {paddingBottom: 40},
})
