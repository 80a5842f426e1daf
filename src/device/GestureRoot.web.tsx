import type {ReactNode} from 'react'

/** In browsers, gestures need no root view. So their code is loaded only with the first screen that uses them. */
export const GestureRoot = ({children}: {children: ReactNode}) => children
