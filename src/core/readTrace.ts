const traces = new Map<string, Set<string>>()

/**
 * Starts a trace, which records the database paths that are read from now on. Usually, `name` is the name of the
 * opening screen.
 */
export const beginTrace = (name: string) => void traces.set(name, new Set())

export const traceRead = (path: string) => {
  for (const paths of traces.values()) paths.add(path)
}

/** Ends the trace and returns its paths. */
export function endTrace(name: string) {
  const paths = traces.get(name) ?? []
  traces.delete(name)
  return [...paths]
}
