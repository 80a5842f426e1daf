import type {ChosenDocument} from './documents'

/** Lets the user choose a PDF file. Returns null if the user cancels. */
export async function choosePDF(): Promise<ChosenDocument | null> {
  const {getDocumentAsync} = await import('expo-document-picker')
  const {assets} = await getDocumentAsync({type: 'application/pdf', base64: false})
  return assets?.[0] ?? null
}
