/** Windows of one browser share the stored data, so they do this one after another. Older browsers have no locks. */
export const inOneWindow = async <Result>(name: string, work: () => Promise<Result>): Promise<Result> =>
  'locks' in navigator ? navigator.locks.request(name, work) : work()
