/** The service records only phones. */
export const recordSession = async (_projectKey: string, _person: object) => {}
