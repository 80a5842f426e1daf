/** A phone was served by nobody. */
export const pageAddress: string | null = null
