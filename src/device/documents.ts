export type ChosenDocument = {uri: string; name: string}

/** Null if PDF files can't be chosen on this device. On phones, the app doesn't offer it. */
export const choosePDF: (() => Promise<ChosenDocument | null>) | null = null
