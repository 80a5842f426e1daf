/** This is the web version. */
export const MoreCredits = () => null
