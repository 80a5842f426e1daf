import type {ComponentProps} from 'react'
import {NavBar} from './NavBar'
import {type Help, NavBarButton} from './NavBarButton'

type Props = Omit<ComponentProps<typeof NavBar>, 'RightButton'> & {help: Help}

/** The bar of a screen that explains itself when asked. */
export const HelpBar = ({help, ...bar}: Props) => (
  <NavBar
    {...bar}
    RightButton={<NavBarButton type="help" color={bar.buttonColor} navigation={bar.navigation} data={help} />}
  />
)
