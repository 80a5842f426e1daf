import {useIsFocused} from '@react-navigation/native'
import {createContext, type ReactNode, useState} from 'react'

/** Shows a dialog. The caller passes the whole element, so that the first screen doesn't load the code for dialogs. */
export const DialogContext = createContext((_dialog: ReactNode) => {})

/**
 * Renders a screen together with the dialog that it opens. Each modal needs a `WithDialog` of its own, since phones
 * can't show a dialog that belongs to the screen below the modal.
 */
export function WithDialog({children}: {children: ReactNode}) {
  const [dialog, setDialog] = useState<ReactNode>(null)
  return (
    <DialogContext value={setDialog}>
      {children}
      {dialog ? <InFront>{dialog}</InFront> : null}
    </DialogContext>
  )
}

/** A separate component, so that a focus change re-renders only the dialog and not the screen. */
const InFront = ({children}: {children: ReactNode}) => (useIsFocused() ? children : null)
