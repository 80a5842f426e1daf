import {StyleSheet} from 'react-native'
import {palette} from '#/ui/palette'

export const pillStyles = StyleSheet.create({
  pill: {
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 14,
    borderRadius: 18,
    backgroundColor: palette.borderLight,
  },
  text: {fontSize: 14, color: palette.cardText},
})
