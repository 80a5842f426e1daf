import {useRef, useState} from 'react'
import {Refused} from '#/core/outcomes'

type Texts<Name extends string> = {[Each in Name]?: string}

type Storing<Name extends string, Reply> = {
  /** What somebody makes of them. Those that they didn't change are missing. */
  typed: Texts<Name>
  /** How they stood before. */
  seen: Texts<Name>
  read: () => Promise<Texts<Name>>
  /** Gets what was read a moment ago, so that whoever stores it can compare: `success` false when that has changed. */
  write: (stored: Texts<Name>) => Promise<Reply>
}

/**
 * Long texts that several people write, by what they are called on the screen. Where somebody else has changed one
 * meanwhile, `store` refuses, and their words come in `newer`, for the field's `InputBox`. Whoever stores again has
 * seen them.
 */
export function useSharedTexts<Name extends string>(labels: Record<Name, string>) {
  const [newer, setNewer] = useState<Texts<Name>>({})
  /** What was sent without an answer is nobody else's. */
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
    // Somebody was quicker.
    if (Object(reply).success === false) await look()
    else setNewer({})
    return reply
  }
  /** For whoever begins with another record, or anew. */
  const forget = () => {
    setNewer({})
    sent.current = {}
  }
  return {newer, store, forget}
}
