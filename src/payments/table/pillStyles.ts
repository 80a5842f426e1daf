import {StyleSheet} from 'react-native'

export const pillStyles = StyleSheet.create({
  pill: {
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 14,
    borderRadius: 18,
    backgroundColor: '#EDF2F7',
  },
  text: {fontSize: 14, color: '#4A5568'},
})
