/** The service films phones only. */
export const recordSession = async (_projectKey: string, _person: object) => {}
