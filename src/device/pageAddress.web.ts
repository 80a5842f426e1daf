/** The server of a finished page is also its backend; a reloading page comes from the bundler. */
export const pageAddress: string | null = __DEV__ ? null : location.origin
