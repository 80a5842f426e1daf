import type {Navigation} from '#/core/routes'
import {NavBar} from '#/ui/NavBar'
import {readableOn} from '#/ui/readable'
import {build} from '#build/build'

type Props = {
  navigation: Navigation
  help: string
  /** The app's name. Without one, the product's logo is shown. */
  name?: string
  color?: string
}

/** Above every step of making an app. */
export const CreationBar = ({navigation, help, name, color}: Props) => (
  <NavBar
    navigation={navigation}
    isVantilo={!name}
    text={name}
    backgroundColor={color}
    buttonColor={name ? readableOn(color) : 'white'}
    help={{title: 'Creating an App', message: help, url: build.appCreationVideoURL}}
  />
)
