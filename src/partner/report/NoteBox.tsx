import {StyleSheet, View} from 'react-native'
import {Text} from '#/ui/Text'
import {accent} from '../accent'

type Props = {title?: string; text?: string | number; isItalic?: boolean}

/** Something that a teacher added. */
export const NoteBox = ({title, text = '', isItalic}: Props) => (
  <View style={[styles.box, {borderLeftColor: accent()}]}>
    {title ? <Text style={styles.title}>{title}</Text> : null}
    <Text style={[styles.text, isItalic && {fontStyle: 'italic'}]}>{text}</Text>
  </View>
)

const styles = StyleSheet.create({
  box: {gap: 4, padding: 14, borderLeftWidth: 4, borderRadius: 8, backgroundColor: '#F7FAFC'},
  title: {fontSize: 16, fontWeight: 'bold', color: '#2D3748'},
  text: {fontSize: 16, lineHeight: 23, color: '#4A5568'},
})
