/** A browser changes no files: a changed one is another. */
export async function changeFile(uri: string, change: (bytes: Uint8Array) => boolean) {
  const file = await (await fetch(uri)).blob()
  const bytes = new Uint8Array(await file.arrayBuffer())
  return change(bytes) ? URL.createObjectURL(new Blob([bytes], {type: file.type})) : uri
}
