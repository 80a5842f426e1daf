import type {ReactNode} from 'react'
import {Inert} from '#/device/Inert'
import {Touchable} from '#/ui/Touchable'
import type {EditorProps} from './editorProps'

type Props = Pick<EditorProps, 'state'> & {
  edit: {open: () => void}
  /** Accessible name. */
  label: string
  children: ReactNode
}

/** Shows a block that opens its editor when it is tapped. Until then, links and players inside don't react to taps. */
export const TapToEdit = ({state, edit, label, children}: Props) => (
  // Renders the same elements in every state: remounting would restart a video.
  <Touchable activeOpacity={0.8} accessibilityLabel={label} disabled={state !== 'closed'} onPress={edit.open}>
    <Inert isInert={state !== 'open'}>{children}</Inert>
  </Touchable>
)
