import {StyleSheet} from 'react-native'
import {Glob} from '#/services/Glob'
import {Text} from '#/ui/Text'

const headings = ['OPEN NOW:', 'CLOSED NOW:']

/**
 * Status texts from the campus, one per line. The two `headings` are highlighted, and lines that begin with a space and
 * two asterisks are bold.
 */
export const StatusLines = ({lines, headingBackground}: {lines: string[]; headingBackground?: string}) =>
  lines.map((line, index) => {
    const isHeading = headings.includes(line)
    return (
      <Text
        // biome-ignore lint/suspicious/noArrayIndexKey: lines may repeat, and are never reordered
        key={index}
        role={isHeading ? 'heading' : undefined}
        style={[
          styles.line,
          line.startsWith(' **') && styles.strong,
          isHeading && [styles.strong, styles.heading, headingBackground ? {backgroundColor: headingBackground} : null],
        ]}
      >
        {line}
      </Text>
    )
  })

const styles = StyleSheet.create({
  line: {paddingVertical: 8, paddingHorizontal: 6, fontSize: 16},
  strong: {fontWeight: 'bold', textAlign: 'center'},
  heading: {fontSize: 18, backgroundColor: Glob.get('very light gray')},
})
