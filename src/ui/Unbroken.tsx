import {Component, type ReactNode} from 'react'

type Props = {children: ReactNode; instead?: ReactNode}

/** Leaves out what can't be drawn, or shows something else there, in place of losing all that is around it. */
export class Unbroken extends Component<Props> {
  state = {isBroken: false}

  static getDerivedStateFromError = () => ({isBroken: true})

  render() {
    return this.state.isBroken ? this.props.instead : this.props.children
  }
}
