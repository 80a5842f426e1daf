import {useRead} from '#/ui/reading'
import {readScreen} from './readScreen'

/** The stored content of a screen, or the current draft while it is being edited. */
export function useSettings<Settings extends object>(navName: string, edited?: Settings) {
  const isEdited = edited !== undefined
  const stored = useRead(
    async (): Promise<Partial<Settings>> => (isEdited ? null : await readScreen<Settings>(navName)) ?? {},
    [navName, isEdited],
  )
  return isEdited ? {...stored, isLoading: false, value: edited} : stored
}
