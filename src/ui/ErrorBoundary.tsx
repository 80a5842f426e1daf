import {Component, type ReactNode} from 'react'

type Props = {children: ReactNode; fallback?: ReactNode}

/** Renders `fallback`, or nothing, if its children can't be rendered. Everything around them stays. */
export class ErrorBoundary extends Component<Props> {
  state = {isBroken: false}

  static getDerivedStateFromError = () => ({isBroken: true})

  render() {
    return this.state.isBroken ? this.props.fallback : this.props.children
  }
}
