/**
 * Lets `change` edit the bytes of a picked file. If it returns true, they are saved as a new file, since browsers can't
 * write to the picked one. Returns the URI of the new file, or of the picked one if nothing was changed.
 */
export async function changeFile(uri: string, change: (bytes: Uint8Array) => boolean) {
  const file = await (await fetch(uri)).blob()
  const bytes = new Uint8Array(await file.arrayBuffer())
  return change(bytes) ? URL.createObjectURL(new Blob([bytes], {type: file.type})) : uri
}
