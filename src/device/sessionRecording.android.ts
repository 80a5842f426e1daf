/**
 * Records nothing on Android. There, the library of the recording service doesn't compile with this version of React
 * Native, so `package.json` excludes it.
 */
export const recordSession = async (_projectKey: string, _person: object) => {}
