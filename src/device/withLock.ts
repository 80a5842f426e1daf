/** Phones run only one instance of the app, so they need no lock. */
export const withLock = <Result>(_name: string, work: () => Promise<Result>) => work()
