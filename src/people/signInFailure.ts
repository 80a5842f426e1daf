/** What went wrong, in the sign-in service's own words. */
export const reasonOf = (error: unknown): {code?: string; message?: string} => Object(error)
