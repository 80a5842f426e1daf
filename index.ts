// Must be the first import: it enables `import()`, which loads code on demand.
import 'expo'
import {registerRootComponent} from 'expo'
import {App} from '#/app/App'
import {start} from '#/app/start'

// Selects the first screen while React renders the first frame.
void start()
registerRootComponent(App)
