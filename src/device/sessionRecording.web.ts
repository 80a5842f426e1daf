/** Does nothing: the package that records the screen works only on phones. */
export const recordSession = async (_projectKey: string, _person: object) => {}
