/**
 * Runs `work` under a Web Lock, since all tabs share the stored data. Older browsers have no locks and run it at once.
 */
export const withCrossTabLock = async <Result>(name: string, work: () => Promise<Result>): Promise<Result> =>
  'locks' in navigator ? navigator.locks.request(name, work) : work()
