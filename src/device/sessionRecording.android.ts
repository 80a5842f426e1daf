/** The service's Android library doesn't compile with this version of React Native, so package.json excludes it. */
export const recordSession = async (_projectKey: string, _person: object) => {}
