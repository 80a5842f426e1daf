import type {ComponentProps} from 'react'
import {Text as SystemText} from 'react-native'

export type TextProps = ComponentProps<typeof SystemText>

/** Text that grows with the system's font size, but by 20 % at most, so that it fits the layouts. */
export const Text = (props: TextProps) => <SystemText maxFontSizeMultiplier={1.2} {...props} />
