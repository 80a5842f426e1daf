import {Component, type ReactNode} from 'react'

/** Leaves out what can't be drawn, in place of the whole screen around it. */
export class Unbroken extends Component<{children: ReactNode}> {
  state = {isBroken: false}

  static getDerivedStateFromError = () => ({isBroken: true})

  render() {
    return this.state.isBroken ? null : this.props.children
  }
}
