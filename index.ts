// First of all: it brings what loads code on demand.
import 'expo'
import {registerRootComponent} from 'expo'
import {App} from '#/app/App'
import {start} from '#/app/start'

// The first screen is being chosen while the first frame is made.
void start()
registerRootComponent(App)
