import {useRef, useState} from 'react'
import {Refused} from '#/core/outcomes'

type Texts<Name extends string> = {[Each in Name]?: string}

type Storing<Name extends string, Reply> = {
  /** The new texts. Unchanged ones are missing. */
  typed: Texts<Name>
  /** The texts as they were before the change. */
  seen: Texts<Name>
  read: () => Promise<Texts<Name>>
  /** Stores the texts. Where `stored`, read just before, has changed since, it replies `success: false`. */
  write: (stored: Texts<Name>) => Promise<Reply>
}

/**
 * Long texts that several people write, by what they are called on the screen. Where somebody else has changed one
 * meanwhile, `store` refuses, and their words come in `newer`, for the field's `InputBox`. Whoever stores again has
 * seen them.
 */
export function useSharedTexts<Name extends string>(labels: Record<Name, string>) {
  const [newer, setNewer] = useState<Texts<Name>>({})
  /** Texts that were sent, perhaps without an answer: found in the record, they aren't somebody else's change. */
  const sent = useRef<Texts<Name>>({})

  async function store<Reply>({typed, seen, read, write}: Storing<Name, Reply>) {
    const names = (Object.keys(labels) as Name[]).filter(name => name in typed)
    const known = [typed, seen, newer, sent.current]

    const look = async () => {
      const stored: Texts<Name> = names.length > 0 ? await read() : {}
      const now = Object.fromEntries(names.map(name => [name, stored[name] ?? ''])) as Record<Name, string>
      const changed = names.filter(name => !known.some(texts => name in texts && (texts[name] ?? '') === now[name]))
      if (changed.length === 0) return now
      setNewer(before => ({...before, ...Object.fromEntries(changed.map(name => [name, now[name]]))}))
      throw new Refused(
        `Somebody else has changed this too: ${changed.map(name => labels[name]).join(', ')}. What they wrote now stands above yours. Change yours so that nothing gets lost, then save again.`,
        'Not saved yet',
      )
    }

    const stored = await look()
    sent.current = {...sent.current, ...typed}
    const reply = await write(stored)
    // Somebody else has changed a text in between.
    if (Object(reply).success === false) await look()
    else setNewer({})
    return reply
  }
  /** Forgets all this, to begin with another record or again. */
  const forget = () => {
    setNewer({})
    sent.current = {}
  }
  return {newer, store, forget}
}
