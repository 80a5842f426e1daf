import {Text, type TextProps} from './Text'

/** One line (or as many as told) that shrinks until it fits. */
export const FitText = (props: TextProps) => <Text adjustsFontSizeToFit numberOfLines={1} {...props} />
