import type {InertProps} from './Inert'

export const Inert = ({isInert, children}: InertProps) => (
  <div inert={isInert} style={{display: 'flex', flexDirection: 'column'}}>
    {children}
  </div>
)
