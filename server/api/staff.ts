import {textIn} from './body.ts'
import type {Endpoints} from './contract.ts'
import {mustBeStaff} from './rights.ts'

export const staff = {
  /** Kept for the release pipeline, which knows the commands it takes. Here it is a text and nothing runs it. */
  'trigger-forgemill'(call) {
    mustBeStaff(call)
    const {records, caller} = call
    const command = textIn(call, 'command')
    const order = {command, userID: caller.uid, timestamp: call.now().toISOString()}
    records.update({[`/forgemillCommands/${records.newKey()}`]: order})
    return {success: true, message: 'The command is noted. No pipeline is connected here, so nothing was released.'}
  },
} satisfies Endpoints
