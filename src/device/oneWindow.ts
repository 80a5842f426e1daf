/** A phone runs the program once. */
export const inOneWindow = <Result>(_name: string, work: () => Promise<Result>) => work()
