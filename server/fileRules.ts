/** Whether somebody may change how an app looks. */
export type Designs = (uid: string, appID: string) => boolean

/** Who may store and remove which files. Everybody who knows a file's name may read it. */
export function mayStore(uid: string | null, path: string, designs: Designs): boolean {
  if (!uid) return false
  const [apps, appID = '', place = '', name = '', ...below] = path.split('/')
  if (apps !== 'apps') return false
  if (place === 'userUploads') return name === uid && below.length > 0
  if (place === 'uploads') return name.startsWith(`${uid}-`) && below.length === 0
  return ['logo.png', 'background.png', 'navbar.png'].includes(place) && name === '' && designs(uid, appID)
}
