import {textIn} from './body.ts'
import type {Endpoints} from './contract.ts'
import {mustBeStaff} from './privileges.ts'

export const staff = {
  /** Stored for the release pipeline, which defines the valid commands. This server doesn't execute them. */
  'trigger-forgemill'(call) {
    mustBeStaff(call)
    const {records, caller} = call
    const command = textIn(call, 'command')
    const stored = {command, userID: caller.uid, timestamp: call.now().toISOString()}
    records.update({[`/forgemillCommands/${records.newKey()}`]: stored})
    return {success: true, message: 'The command is noted. No pipeline is connected here, so nothing was released.'}
  },
} satisfies Endpoints
