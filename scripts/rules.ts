import {writeFileSync} from 'node:fs'
import {accessRules} from '../server/api/accessRules.ts'

/** Writes the access rules in the format of the hosted database, including the staff's ids from the settings. */
writeFileSync('database.rules.json', `${JSON.stringify(accessRules, null, 2)}\n`)
