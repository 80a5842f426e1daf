import type {InertProps} from './Inert'

export const Inert = ({isInert, fills, children}: InertProps) => (
  <div inert={isInert} style={{display: 'flex', flexDirection: 'column', flex: fills ? 1 : undefined, minHeight: 0}}>
    {children}
  </div>
)
