import {Text, type TextProps} from './Text'

/**
 * Text that shrinks until it fits into one line (or `numberOfLines`), by default to 70 % of its size. Then it is
 * truncated.
 */
export const FitText = (props: TextProps) => (
  <Text adjustsFontSizeToFit minimumFontScale={0.7} numberOfLines={1} {...props} />
)
