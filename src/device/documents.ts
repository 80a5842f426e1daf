export type ChosenDocument = {uri: string; name: string}

/** Lets the user choose a PDF file. Null on phones, where the app doesn't offer that. */
export const choosePDF: (() => Promise<ChosenDocument | null>) | null = null
