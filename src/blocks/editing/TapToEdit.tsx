import type {ReactNode} from 'react'
import {Inert} from '#/device/Inert'
import {Touchable} from '#/ui/Touchable'
import type {EditorProps} from './contract'

type Props = Pick<EditorProps, 'state'> & {
  edit: {open: () => void}
  /** What is edited, for screen readers. */
  label: string
  children: ReactNode
}

/** A tap opens the block; until then nothing within answers by itself. */
export const TapToEdit = ({state, edit, label, children}: Props) => (
  // The same elements in every state, or a player would begin anew.
  <Touchable activeOpacity={0.8} accessibilityLabel={label} disabled={state !== 'closed'} onPress={edit.open}>
    <Inert isInert={state !== 'open'}>{children}</Inert>
  </Touchable>
)
