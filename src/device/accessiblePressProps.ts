/** For elements that are dragged, not tapped: screen readers can still activate them. */
export const accessiblePressProps = (press: () => void) => ({
  accessibilityActions: [{name: 'activate'}],
  onAccessibilityAction: press,
})
