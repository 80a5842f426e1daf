/** Colours of cards, their texts and lines, and of states. They are the same in every app. */
export const palette = {
  // Neutral greys for texts on white screens
  textPrimary: '#333',
  textBody: '#444',
  textSecondary: '#555',
  textMuted: '#666',
  // Blue greys for cards
  title: '#2D3748',
  text: '#4A5568',
  /** The palest text colour that is legible on all the backgrounds below. */
  quiet: '#5D6B7E',
  /** Placeholder of an empty field, on white. */
  placeholder: '#767676',
  // For icons and shapes
  gray: '#718096',
  pale: '#A0AEC0',
  edge: '#CBD5E0',
  line: '#E2E8F0',
  rule: '#EDF2F7',
  ground: '#F7FAFC',
  // Use `asTextOnWhite` for texts in these colours.
  green: '#2DD881',
  orange: '#F6AD55',
  blue: '#4299E1',
  /** Dark enough for texts. */
  red: '#B91C1C',
}
