import {setTimeout as wait} from 'node:timers/promises'
import {RefusedError} from '../records.ts'
import {isMap, maybeTextIn, textIn} from './body.ts'
import type {Endpoints} from './contract.ts'
import {answerTo, screenFor} from './fakeAI.ts'
import {drawLandscape} from './picture.ts'
import {canEditScreens} from './privileges.ts'

const maxPromptLength = 5000

/** Replaces the AI services that write texts and draw pictures. Endpoints with `text: true` reply with plain text. */
export const ai = {
  'ai-general-respond-to-prompt': {
    text: true,
    run: call => answerTo(textIn(call, 'prompt').slice(0, maxPromptLength)),
  },

  async 'ai-generate-image'(call) {
    const prompt = textIn(call, 'prompt')
    const [, width, height] = /^(\d{2,4})x(\d{2,4})$/.exec(maybeTextIn(call, 'size') ?? '1024x1024') ?? []
    if (!width || !height) throw new RefusedError('A picture’s size looks like 1024x1024.')
    // Simulates a slow service, so that users have time to cancel.
    await wait(2000)
    const imageBase64 = drawLandscape(prompt, Number(width), Number(height)).toString('base64')
    // An endpoint that waits returns a function, which makes all its changes in one transaction and returns the reply.
    // This endpoint changes nothing.
    return () => ({success: true, imageBase64})
  },

  'ai-generate-portal': {
    text: true,
    run(call) {
      if (!canEditScreens(call.records, call.appID, call.caller)) {
        throw new RefusedError('Only people who may edit this screen can do that.')
      }
      const messages = Array.isArray(call.body.messages) ? call.body.messages.filter(isMap) : []
      if (messages.length === 0) throw new RefusedError('Describe the screen first.')
      return `Here is your screen:\n\n${JSON.stringify(screenFor(messages), null, 2)}\n\nTell me what to change.`
    },
  },
} satisfies Endpoints
