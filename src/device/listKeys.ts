export type List = {
  /** Of the list while it is drawn. */
  listID?: string
  isOpen: boolean
  open: () => void
  close: () => void
  /** The field and its list have lost the focus. */
  leave: () => void
}

/** What a field and the box around it and its list need to hear. Options are touched, not walked through. */
export const listKeys = ({leave}: List) => ({box: {}, field: {onBlur: leave}})

/** Android knows no options, and ends an app that names one. */
export const listParts: {list: object; option: object} = {list: {}, option: {accessibilityRole: 'menuitem'}}
