import {writeFileSync} from 'node:fs'
import {accessRules} from '../server/api/accessRules.ts'

/** The access rules as the hosted database takes them, with the staff of the settings. */
writeFileSync('database.rules.json', `${JSON.stringify(accessRules, null, 2)}\n`)
