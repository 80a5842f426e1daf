type Sending = {headers: Record<string, string>; onProgress: (percent: number) => void}

/** Sends a file from the disk: a video is larger than the memory that a phone gives an app. */
export const sendFile: null | ((uri: string, address: string, how: Sending) => Promise<void>) = async (
  uri,
  address,
  {headers, onProgress},
) => {
  const {File} = await import('expo-file-system')
  const {status} = await new File(uri).upload(address, {
    headers,
    onProgress: ({bytesSent, totalBytes}) => onProgress(Math.round((100 * bytesSent) / Math.max(totalBytes, 1))),
  })
  if (status >= 300) throw new Error(`The file store answered ${status}.`)
}
