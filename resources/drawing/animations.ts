import * as apps from './scenes/apps.ts'
import * as finished from './scenes/finished.ts'
import * as headers from './scenes/headers.ts'
import * as home from './scenes/home.ts'
import * as meditation from './scenes/meditation.ts'
import * as people from './scenes/people.ts'
import * as signals from './scenes/signals.ts'
import * as snow from './scenes/snow.ts'
import * as surprises from './scenes/surprises.ts'
import * as welcome from './scenes/welcome.ts'

/** All animations. `draw.ts` writes them to `resources/animations/`. The name of an export is also the file name. */
export const animations = {
  ...apps,
  ...finished,
  ...headers,
  ...home,
  ...meditation,
  ...people,
  ...signals,
  ...snow,
  ...surprises,
  ...welcome,
}
