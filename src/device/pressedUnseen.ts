/** For what a finger draws and doesn't press: screen readers press it all the same. */
export const pressedUnseen = (press: () => void) => ({
  accessibilityActions: [{name: 'activate'}],
  onAccessibilityAction: press,
})
