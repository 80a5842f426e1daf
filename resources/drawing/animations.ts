import * as apps from './scenes/apps.ts'
import * as headers from './scenes/headers.ts'
import * as people from './scenes/people.ts'
import * as signals from './scenes/signals.ts'
import * as snow from './scenes/snow.ts'
import * as surprises from './scenes/surprises.ts'
import * as welcome from './scenes/welcome.ts'

/** Each is exported by the name of its file. */
export const animations = {...apps, ...headers, ...people, ...signals, ...snow, ...surprises, ...welcome}
