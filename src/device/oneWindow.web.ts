/** Several windows share what is kept: they do this one after the other. Older browsers can't tell them apart. */
export const inOneWindow = async <Result>(name: string, work: () => Promise<Result>): Promise<Result> =>
  'locks' in navigator ? navigator.locks.request(name, work) : work()
