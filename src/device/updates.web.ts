/** A page is always as new as its server. */
export async function checkForUpdateAsync() {
  return {isAvailable: false}
}

export async function fetchUpdateAsync() {}

export async function reloadAsync() {
  location.reload()
}
