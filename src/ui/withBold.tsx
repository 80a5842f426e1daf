import {Text} from './Text'

/** A text of ours with its *important* words in bold, to stand inside a `Text`. */
export const withBold = (text: string) =>
  text.split('*').map((part, place) =>
    place % 2 === 0 ? (
      part
    ) : (
      // biome-ignore lint/suspicious/noArrayIndexKey: words may repeat, and only their place tells them apart.
      <Text key={place} style={{fontWeight: 'bold'}}>
        {part}
      </Text>
    ),
  )
