import {showAlert} from './alert'

/** Many browsers have no share sheet. There, the text is copied to the clipboard instead. */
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
