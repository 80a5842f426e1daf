/** Hears a live value, and through `refused` that no more of it will come. */
export type Listener<Value> = ((value: Value) => void) & {refused?: (error: Error) => void}

/** Ends one listener. Its type remembers what that one hears. */
export type Ending<Value> = (() => void) & {hears?: Value}
