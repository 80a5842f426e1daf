export type List = {
  /** Id of the element that contains the options, while it is rendered. */
  listID?: string
  isOpen: boolean
  open: () => void
  close: () => void
  /** Called when neither the field nor its list has the focus any more. */
  onLeave: () => void
}

/** Event handlers for a field with a list of options, and for the box around both. Phones need no keyboard handling. */
export const listboxHandlers = ({onLeave}: List) => ({box: {}, field: {onBlur: onLeave}})

/** Props of the list and its options. The role "option" would crash the app on Android, where it doesn't exist. */
export const listboxProps: {list: object; option: object} = {list: {}, option: {accessibilityRole: 'menuitem'}}
