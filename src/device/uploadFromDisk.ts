type UploadOptions = {headers: Record<string, string>; onProgress: (percent: number) => void}

/**
 * Uploads a file directly from the disk, since a video may not fit into a phone's memory. Null in browsers: they
 * don't need it, since they leave picked files on the disk anyway.
 */
export const uploadFromDisk: null | ((uri: string, url: string, options: UploadOptions) => Promise<void>) = async (
  uri,
  url,
  {headers, onProgress},
) => {
  const {File} = await import('expo-file-system')
  const {status} = await new File(uri).upload(url, {
    headers,
    onProgress: ({bytesSent, totalBytes}) => onProgress(Math.round((100 * bytesSent) / Math.max(totalBytes, 1))),
  })
  if (status >= 300) throw new Error(`The file store answered ${status}.`)
}
