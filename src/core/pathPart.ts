/** An id as one part of an address: what would end the part is encoded, what is encoded already stays. */
export const asPathPart = (id: string) => id.replace(/[/?#\s]/g, encodeURIComponent)
