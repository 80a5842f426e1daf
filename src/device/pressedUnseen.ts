/** For things that a finger drags rather than presses: screen readers can still press them. */
export const pressedUnseen = (press: () => void) => ({
  accessibilityActions: [{name: 'activate'}],
  onAccessibilityAction: press,
})
