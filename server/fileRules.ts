/** Whether a user may change the design of an app. */
export type Designs = (uid: string, appID: string) => boolean

/** Loaded by every home screen of the app. */
const pictures = ['logo.png', 'background.png', 'navbar.png']
const largestPicture = 20 * 1024 * 1024

/**
 * Whether the content matches the file name. The app shows its own documents without the precautions for external
 * pages.
 */
export function mayStand(path: string, contentType: string, size: number): boolean {
  const [, , folder = ''] = path.split('/')
  if (pictures.includes(folder)) return contentType.startsWith('image/') && size < largestPicture
  return !/\.pdf$/i.test(path) || contentType === 'application/pdf'
}

/** Who may store and delete which files. Everybody who knows a file's name may read it. */
export function mayStore(uid: string | null, path: string, designs: Designs): boolean {
  if (!uid) return false
  const [apps, appID = '', folder = '', name = '', ...below] = path.split('/')
  if (apps !== 'apps') return false
  if (folder === 'userUploads') return name === uid && below.length > 0
  if (folder === 'uploads') return name.startsWith(`${uid}-`) && below.length === 0
  return pictures.includes(folder) && name === '' && designs(uid, appID)
}
