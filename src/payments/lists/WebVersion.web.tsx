/** Browsers already show the web version. */
export const WebVersion = () => null
