import {Text, type TextProps} from './Text'

/**
 * Text that shrinks to fit into one line (or `numberOfLines`), by default down to 70 % of its size. If it is still too
 * long, it is truncated.
 */
export const FitText = (props: TextProps) => (
  <Text adjustsFontSizeToFit minimumFontScale={0.7} numberOfLines={1} {...props} />
)
