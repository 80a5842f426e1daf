import type {ComponentProps} from 'react'
import {Image} from 'react-native'

type Props = ComponentProps<typeof Image> & {alt: string}

/** A picture that says something. Browsers take its words from another property than phones. */
export const Picture = (props: Props) => <Image aria-label={props.alt} {...props} />
