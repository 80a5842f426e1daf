import {useRead} from '#/ui/reading'
import {readScreen} from './readScreen'

/** The stored content of the screen with the key `navName`, or its draft in the editor's preview. */
export function useScreenContent<Settings extends object>(navName: string, draft?: Settings) {
  const isDraft = draft !== undefined
  const stored = useRead(
    async (): Promise<Partial<Settings>> => (isDraft ? null : await readScreen<Settings>(navName)) ?? {},
    [navName, isDraft],
  )
  return isDraft ? {...stored, isLoading: false, value: draft} : stored
}
