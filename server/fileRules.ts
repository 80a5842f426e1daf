/** Tells whether a user may change the design of an app. */
export type CanDesign = (uid: string, appID: string) => boolean

/** Pictures that every home screen of the app loads. So only admins may store them, and their size is limited. */
const designPictures = ['logo.png', 'background.png', 'navbar.png']
const maxPictureSize = 20 * 1024 * 1024

/**
 * Whether a file with this content may have this name:
 * - The pictures of an app's design must be images, and not too large.
 * - A file named .pdf must be a PDF, since the web app shows such files without a sandbox.
 */
export function isContentAllowed(path: string, contentType: string, size: number): boolean {
  const [, , name = ''] = path.split('/')
  if (designPictures.includes(name)) return contentType.startsWith('image/') && size < maxPictureSize
  return !/\.pdf$/i.test(path) || contentType === 'application/pdf'
}

/**
 * Whether a user may store or delete the file at this path. Everybody who knows the path of a file may read it. These
 * files are allowed in `apps/<appID>/`:
 * - `userUploads/<uid>/…` and `uploads/<uid>-…`, for this user;
 * - the pictures of the app's design, for everybody who may change it.
 */
export function mayStore(uid: string | null, path: string, canDesign: CanDesign): boolean {
  if (!uid) return false
  const [apps, appID = '', fileOrFolder = '', name = '', ...below] = path.split('/')
  if (apps !== 'apps') return false
  if (fileOrFolder === 'userUploads') return name === uid && below.length > 0
  if (fileOrFolder === 'uploads') return name.startsWith(`${uid}-`) && below.length === 0
  return designPictures.includes(fileOrFolder) && name === '' && canDesign(uid, appID)
}
