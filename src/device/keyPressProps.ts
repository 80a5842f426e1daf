/** On phones, the system handles keys for the focused element. */
export const keyPressProps = {}
