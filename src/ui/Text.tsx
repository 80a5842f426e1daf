import type {ComponentProps} from 'react'
import {Text as SystemText} from 'react-native'

export type TextProps = ComponentProps<typeof SystemText>

/** Text that grows with the system's setting, but never so far that screens break. */
export const Text = (props: TextProps) => <SystemText maxFontSizeMultiplier={1.2} {...props} />
