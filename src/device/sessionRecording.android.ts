/** The service's half for Android doesn't build with this version of React Native: package.json leaves it out. */
export const recordSession = async (_projectKey: string, _person: object) => {}
