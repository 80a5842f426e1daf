import {useIsFocused} from '@react-navigation/native'
import {createContext, type ReactNode, useState} from 'react'

/**
 * The function that shows a dialog. Screens call it through `useDialog`. It gets the dialog as an element, so that this
 * file, which the first screen needs, doesn't import the code for dialogs.
 */
export const DialogContext = createContext((_dialog: ReactNode) => {})

/**
 * Renders a screen together with the dialog that it opens. Each modal needs a `DialogProvider` of its own, since phones
 * can't show a dialog that belongs to the screen below the modal.
 */
export function DialogProvider({children}: {children: ReactNode}) {
  const [dialog, setDialog] = useState<ReactNode>(null)
  return (
    <DialogContext value={setDialog}>
      {children}
      {dialog ? <InFront>{dialog}</InFront> : null}
    </DialogContext>
  )
}

/**
 * Hides the dialog while another screen is in front. A separate component, so that a focus change re-renders only the
 * dialog and not the screen.
 */
const InFront = ({children}: {children: ReactNode}) => (useIsFocused() ? children : null)
