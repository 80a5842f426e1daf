/** Encodes the characters of an id that would end a URL path segment. An id that is already encoded stays unchanged. */
export const encodePathSegment = (id: string) => id.replace(/[/?#\s]/g, encodeURIComponent)
