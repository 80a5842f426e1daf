import {Text, type TextProps} from './Text'

/** One line (or as many as told) that shrinks until it fits, to 0.7 of its size unless told otherwise. Then it is cut. */
export const FitText = (props: TextProps) => (
  <Text adjustsFontSizeToFit minimumFontScale={0.7} numberOfLines={1} {...props} />
)
