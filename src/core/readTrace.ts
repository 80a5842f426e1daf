const traces = new Map<string, Set<string>>()

/**
 * Starts a trace: it records the database paths that are read from now on, so that they can be prefetched next time.
 * `name` is the screen that opens, or 'start' when the program starts or enters an app.
 */
export const beginTracingReads = (name: string) => void traces.set(name, new Set())

export const traceRead = (path: string) => {
  for (const paths of traces.values()) paths.add(path)
}

/** Ends the trace and returns its paths. */
export function endTracingReads(name: string) {
  const paths = traces.get(name) ?? []
  traces.delete(name)
  return [...paths]
}
