/** Who wants to hear of it, the newest last. */
const listeners: (() => boolean)[] = []

/** In a browser that key is Escape, and its Back asks here too. */
export function listenToBackKey(answer: () => boolean) {
  listeners.push(answer)
  return () => void listeners.splice(listeners.indexOf(answer), 1)
}

// A dialog hears of keys earlier, at the document, and keeps this one to itself.
addEventListener('keyup', ({key}) => {
  if (key === 'Escape') pressBackKey()
})

/** Whether somebody took it. */
export const pressBackKey = () => listeners.toReversed().some(answer => answer())
