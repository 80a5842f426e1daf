import type {ComponentProps} from 'react'
import {Image} from 'react-native'

type Props = ComponentProps<typeof Image> & {alt: string}

/** An image with alternative text. On phones, `Image` reads `alt`; in browsers, only `aria-label`. */
export const Picture = (props: Props) => <Image aria-label={props.alt} {...props} />
