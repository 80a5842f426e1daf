/*
 * Shows a step's question as a section heading in the app's primary color, centered on devices
 * with tablet dimensions and left-aligned on others.
 */
import {StyleSheet} from 'react-native'
import {Glob} from '#/services/Glob'
import {SectionHeading} from '#/ui/SectionHeading'

/** What a step wants to know. */
export const CreationQuestion = ({text}: {text: string}) => (
  <SectionHeading style={styles.question}>{text}</SectionHeading>
)

const styles = StyleSheet.create({
  question: {
    marginTop: 20,
    marginBottom: 10,
    marginHorizontal: 20,
    color: Glob.get('primaryColor'),
    textAlign: Glob.deviceHasTabletDimensions() ? 'center' : 'left',
  },
})
