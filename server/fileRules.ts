/** Tells whether a user may change the design of an app. */
export type CanDesign = (uid: string, appID: string) => boolean

/** Pictures that every home screen of the app loads. So only admins may store them, and their size is limited. */
const designPictures = ['logo.png', 'background.png', 'navbar.png']
const maxPictureSize = 20 * 1024 * 1024

/**
 * Whether a file with this content may have this name:
 * - The pictures of an app's design must be images, and not too large.
 * - A file named .pdf must be a PDF: the app shows it without the precautions for external pages.
 */
export function isContentAllowed(path: string, contentType: string, size: number): boolean {
  const [, , folder = ''] = path.split('/')
  if (designPictures.includes(folder)) return contentType.startsWith('image/') && size < maxPictureSize
  return !/\.pdf$/i.test(path) || contentType === 'application/pdf'
}

/** Whether a user may store or delete the file at this path. Everybody who knows the path of a file may read it. */
export function mayStore(uid: string | null, path: string, canDesign: CanDesign): boolean {
  if (!uid) return false
  const [apps, appID = '', folder = '', name = '', ...below] = path.split('/')
  if (apps !== 'apps') return false
  if (folder === 'userUploads') return name === uid && below.length > 0
  if (folder === 'uploads') return name.startsWith(`${uid}-`) && below.length === 0
  return designPictures.includes(folder) && name === '' && canDesign(uid, appID)
}
