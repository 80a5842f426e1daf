/** Greys for texts and cards, and colours for success, warnings and errors. They are the same in every app. */
export const palette = {
  // Neutral greys for texts on white screens
  textPrimary: '#333',
  textBody: '#444',
  textSecondary: '#555',
  textMuted: '#666',
  // Blue greys for cards
  cardTitle: '#2D3748',
  cardText: '#4A5568',
  /** The palest text colour that is legible on `paleBackground` and `borderLight`. */
  cardTextMuted: '#5D6B7E',
  /** Placeholder of an empty field, on white. */
  placeholder: '#767676',
  // For icons and shapes
  gray: '#718096',
  iconPale: '#A0AEC0',
  borderStrong: '#CBD5E0',
  border: '#E2E8F0',
  borderLight: '#EDF2F7',
  paleBackground: '#F7FAFC',
  // Use `asTextOnWhite` for texts in these colours.
  green: '#2DD881',
  orange: '#F6AD55',
  blue: '#4299E1',
  /** Dark enough for texts. */
  red: '#B91C1C',
}
