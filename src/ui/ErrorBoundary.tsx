import {Component, type ReactNode} from 'react'

type Props = {children: ReactNode; fallback?: ReactNode}

/**
 * An error boundary: if its children can't be rendered, it renders `fallback` or nothing, and everything around it
 * stays.
 */
export class ErrorBoundary extends Component<Props> {
  state = {isBroken: false}

  static getDerivedStateFromError = () => ({isBroken: true})

  render() {
    return this.state.isBroken ? this.props.fallback : this.props.children
  }
}
