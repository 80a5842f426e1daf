export type ChosenDocument = {uri: string; name: string}

/** PDF files are kept on computers: a phone offers none to choose. */
export const choosePDF: (() => Promise<ChosenDocument | null>) | null = null
