// Must be the first import: it enables `import()`, which loads code on demand.
import 'expo'
import {registerRootComponent} from 'expo'
import {App} from '#/app/App'
import {selectFirstScreen} from '#/app/selectFirstScreen'

// Selects the first screen while React renders the first frame.
void selectFirstScreen()
registerRootComponent(App)
