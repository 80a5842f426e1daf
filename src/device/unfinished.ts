const works = new Map<object, string>()

/** Notes what is lost if the program ends now, in words for people, until the returned function is called. */
export function beginWork(what = 'a change that is still being saved') {
  const work = {}
  works.set(work, what)
  return () => void works.delete(work)
}

export const unfinishedWorks = () => [...new Set(works.values())]
