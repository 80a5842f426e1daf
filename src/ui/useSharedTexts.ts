import {useRef, useState} from 'react'
import {RefusedError} from '#/core/outcomes'

type Texts<Name extends string> = {[Each in Name]?: string}

type StoreOptions<Name extends string, Reply> = {
  /** The changed texts. Unchanged ones are omitted. */
  entered: Texts<Name>
  /** The texts before the change. */
  previous: Texts<Name>
  read: () => Promise<Texts<Name>>
  /**
   * Stores the changed texts if the record still contains `stored`, which was read just before. Otherwise the reply
   * has `success: false`.
   */
  write: (stored: Texts<Name>) => Promise<Reply>
}

/**
 * Stores long texts that several people edit. `labels` are the names of the texts on the screen. If somebody else has
 * changed a text meanwhile, `store` rejects, and `newer` contains that person's version. The text's `InputBox` shows
 * this version to the user, and the next call of `store` replaces it.
 */
export function useSharedTexts<Name extends string>(labels: Record<Name, string>) {
  const [newer, setNewer] = useState<Texts<Name>>({})
  /** Texts that were sent, perhaps without a response. If the record contains them, nobody else has changed it. */
  const sent = useRef<Texts<Name>>({})

  async function store<Reply>({entered, previous, read, write}: StoreOptions<Name, Reply>) {
    const names = (Object.keys(labels) as Name[]).filter(name => name in entered)
    const knownVersions = [entered, previous, newer, sent.current]

    /** Reads the stored texts. Rejects if somebody else has changed them. */
    const checkForChanges = async () => {
      const stored: Texts<Name> = names.length > 0 ? await read() : {}
      const storedTexts = Object.fromEntries(names.map(name => [name, stored[name] ?? ''])) as Record<Name, string>
      const changedNames = names.filter(
        name => !knownVersions.some(texts => name in texts && (texts[name] ?? '') === storedTexts[name]),
      )
      if (changedNames.length === 0) return storedTexts
      setNewer(current => ({...current, ...Object.fromEntries(changedNames.map(name => [name, storedTexts[name]]))}))
      throw new RefusedError(
        `Somebody else has changed this too: ${changedNames.map(name => labels[name]).join(', ')}. What they wrote now stands above yours. Change yours so that nothing gets lost, then save again.`,
        'Not saved yet',
      )
    }

    const stored = await checkForChanges()
    sent.current = {...sent.current, ...entered}
    const reply = await write(stored)
    // If `write` refused because somebody else had just changed a text, this finds the new version and rejects.
    if (Object(reply).success === false) await checkForChanges()
    else setNewer({})
    return reply
  }
  /** Resets the state, for another record or to start again. */
  const forget = () => {
    setNewer({})
    sent.current = {}
  }
  return {newer, store, forget}
}
