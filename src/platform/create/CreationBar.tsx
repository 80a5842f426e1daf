import {NavBar} from '#/ui/NavBar'
import {blackOrWhiteOn} from '#/ui/readable'
import {build} from '#build/build'

type Props = {
  help: string
  /** The app's name. Without one, the bar shows the name of the edition or build, or else the product's logo. */
  name?: string
  color?: string
}

/** The navigation bar of the screens on which users choose a new app's type and describe the app. */
export const CreationBar = ({help, name, color}: Props) => (
  <NavBar
    isVantilo={!name}
    text={name}
    backgroundColor={color}
    buttonColor={name ? blackOrWhiteOn(color) : 'white'}
    help={{title: 'Creating an App', message: help, url: build.appCreationVideoURL}}
  />
)
