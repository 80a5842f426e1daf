import {showAlert} from './alert'

/**
 * Opens the browser's share sheet. Returns whether the user shared the text there. If the browser has no share sheet,
 * the text is copied to the clipboard instead.
 */
export async function share(message: string) {
  try {
    await navigator.share({text: message})
    return true
  } catch (failure) {
    if (failure instanceof DOMException && failure.name === 'AbortError') return false
  }
  try {
    await navigator.clipboard.writeText(message)
    showAlert('Copied, ready to paste', message)
  } catch {
    showAlert('Copy this text to share it:', message)
  }
  return false
}
