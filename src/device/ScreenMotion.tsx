import type {ReactNode} from 'react'

/** The phone's own navigator moves the screens. */
export const ScreenMotion = ({children}: {children: ReactNode}) => children
