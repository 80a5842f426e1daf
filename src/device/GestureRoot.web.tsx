import type {ReactNode} from 'react'

/** A browser's gestures need no root, and their code can wait for the first screen that has some. */
export const GestureRoot = ({children}: {children: ReactNode}) => children
