import {textIn} from './body.ts'
import type {Endpoints} from './contract.ts'
import {mustBeStaff} from './privileges.ts'

export const staff = {
  /** Stores a command for the release pipeline, Forgemill, which checks and executes it. This server does neither. */
  'trigger-forgemill'(call) {
    mustBeStaff(call)
    const {records, caller} = call
    const command = textIn(call, 'command')
    const stored = {command, userID: caller.uid, timestamp: call.now().toISOString()}
    records.update({[`/forgemillCommands/${records.newKey()}`]: stored})
    return {success: true, message: 'The command is noted. No pipeline is connected here, so nothing was released.'}
  },
} satisfies Endpoints
