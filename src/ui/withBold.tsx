import {Text} from './Text'

/** Renders *important* words of our own texts in bold, inside a `Text`. */
export const withBold = (text: string) =>
  text.split('*').map((part, index) =>
    index % 2 === 0 ? (
      part
    ) : (
      // biome-ignore lint/suspicious/noArrayIndexKey: words may repeat, and only their position distinguishes them.
      <Text key={index} style={{fontWeight: 'bold'}}>
        {part}
      </Text>
    ),
  )
