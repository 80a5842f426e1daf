import type {ReactNode} from 'react'

/** Fades in while rising, as on a phone; public/index.html holds the motion. */
export const ScreenMotion = ({children}: {children: ReactNode}) => <div className="screen">{children}</div>
