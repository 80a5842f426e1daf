export const blobOfData = async (dataURI: string) => (await fetch(dataURI)).blob()
