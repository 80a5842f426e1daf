/** Browsers can't write to a picked file, so the result is a new file. */
export async function changeFile(uri: string, change: (bytes: Uint8Array) => boolean) {
  const file = await (await fetch(uri)).blob()
  const bytes = new Uint8Array(await file.arrayBuffer())
  return change(bytes) ? URL.createObjectURL(new Blob([bytes], {type: file.type})) : uri
}
