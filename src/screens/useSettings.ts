import {useRead} from '#/ui/reading'
import {readScreen} from './readScreen'

/** What a screen is stored with, or what its editor holds at this moment. */
export function useSettings<Settings extends object>(navName: string, edited?: Settings) {
  const isEdited = edited !== undefined
  const stored = useRead(
    async (): Promise<Partial<Settings>> => (isEdited ? null : await readScreen<Settings>(navName)) ?? {},
    [navName, isEdited],
  )
  return isEdited ? {...stored, isLoading: false, value: edited} : stored
}
