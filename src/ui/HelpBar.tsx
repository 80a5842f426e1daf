import type {ComponentProps} from 'react'
import {NavBar} from './NavBar'
import {NavBarButton} from './NavBarButton'

type Props = Omit<ComponentProps<typeof NavBar>, 'RightButton'> & {help: {title: string; message: string; url: string}}

/** The bar of a screen that explains itself, with a film, when asked. */
export const HelpBar = ({help, ...bar}: Props) => (
  <NavBar
    {...bar}
    RightButton={<NavBarButton type="help" color={bar.buttonColor} navigation={bar.navigation} data={help} />}
  />
)
