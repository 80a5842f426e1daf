/** The newest listener is last, and is called first. */
const listeners: (() => boolean)[] = []

/** In browsers, Escape and the Back button replace a phone's back key. */
export function listenToBackKey(onPress: () => boolean) {
  listeners.push(onPress)
  return () => void listeners.splice(listeners.indexOf(onPress), 1)
}

// Listens on the window. React Native's dialogs listen on the document, which gets the event first, and stop it there.
addEventListener('keyup', ({key}) => {
  if (key === 'Escape') pressBackKey()
})

/** Returns whether a listener handled the key. */
export const pressBackKey = () => listeners.toReversed().some(listener => listener())
