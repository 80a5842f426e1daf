export type List = {
  /** The id of the list's element, while it is drawn. */
  listID?: string
  isOpen: boolean
  open: () => void
  close: () => void
  /** The field and its list have lost the focus. */
  leave: () => void
}

/** The event handlers for a field with a list of options, and for the box around both. Phones have no keys for it. */
export const listKeys = ({leave}: List) => ({box: {}, field: {onBlur: leave}})

/** On Android the role "option" doesn't exist and crashes the app. */
export const listParts: {list: object; option: object} = {list: {}, option: {accessibilityRole: 'menuitem'}}
