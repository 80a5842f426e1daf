/** Callback for a live value. `refused` is called when the subscription fails and no more values will follow. */
export type Listener<Value> = ((value: Value) => void) & {refused?: (error: Error) => void}

/** Ends the subscription when called. `delivers` is never set: it lets TypeScript infer the type of the live value. */
export type LiveSubscription<Value> = (() => void) & {delivers?: Value}
