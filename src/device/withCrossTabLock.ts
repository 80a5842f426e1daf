/**
 * Runs `work`. In browsers, `work` waits until no other tab runs work with the same name. Phones need no such lock,
 * since they run only one instance of the program.
 */
export const withCrossTabLock = <Result>(_name: string, work: () => Promise<Result>) => work()
