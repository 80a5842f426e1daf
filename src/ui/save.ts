import {Util} from '#/services/Util'

type Options = {
  /** Told when the server gives no reason of its own. */
  sentence?: string
  /** Gives the person back what they had typed, and takes them back to it. */
  undo?: () => void
}

/**
 * Takes the promise of a `Database` operation and tells the person when it went wrong: refused, or answered with
 * `success` false. Gives the reply, true where there is none, or false. A screen may say its thanks meanwhile and takes
 * them back in `undo`. Plain writes wait for the internet while a phone is offline, so nobody waits for those.
 */
export function save<Reply extends object | string>(saving: Promise<Reply>, options?: Options): Promise<Reply | false>
export function save(saving: Promise<unknown>, options?: Options): Promise<boolean>
export async function save(
  saving: Promise<unknown>,
  {sentence = "We couldn't save that. Please try again.", undo}: Options = {},
) {
  const reply: unknown = await saving.catch(() => false)
  const {success = reply !== false, message} = Object(reply) as {success?: boolean; message?: string}
  if (success) return reply ?? true
  undo?.()
  Util.alert('Uh oh! 😕', message || sentence)
  return false
}
