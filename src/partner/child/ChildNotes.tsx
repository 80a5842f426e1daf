import {InputBox} from '#/ui/InputBox'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {TitledCard} from '#/ui/TitledCard'
import type {Corrections} from './corrections'
import {QuietBox} from './QuietBox'

type Props = {
  notes?: string
  /** Notes that somebody else has saved while the user was editing them. */
  newer?: string
  /** If missing, the notes can't be edited. */
  onChange?: (change: Corrections) => void
}

export const ChildNotes = ({notes, newer, onChange}: Props) => (
  <TitledCard title="Notes (visible to parents/guardians)">
    {onChange ? (
      <InputBox
        multiline
        flexibleWidth
        placeholder="Notes"
        minHeight={100}
        value={notes}
        newer={newer}
        onChangeText={text => onChange({notes: text})}
      />
    ) : notes ? (
      <QuietBox text={notes} />
    ) : (
      <Text style={{fontSize: 14, color: palette.cardTextMuted}}>No notes available</Text>
    )}
  </TitledCard>
)
