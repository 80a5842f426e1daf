import {useIsFocused} from '@react-navigation/native'
import {createContext, type ReactNode, useState} from 'react'

/** Draws a dialog. Whoever asks brings its code along: the first screen has none. */
export const DialogContext = createContext((_dialog: ReactNode) => {})

/** A screen, or a cover over one, and the dialog that it shows: a phone shows none below a cover. */
export function WithDialog({children}: {children: ReactNode}) {
  const [dialog, show] = useState<ReactNode>(null)
  return (
    <DialogContext value={show}>
      {children}
      {dialog ? <InFront>{dialog}</InFront> : null}
    </DialogContext>
  )
}

/** Knows by itself whether the screen is in front, which isn't drawn anew for it. */
const InFront = ({children}: {children: ReactNode}) => (useIsFocused() ? children : null)
