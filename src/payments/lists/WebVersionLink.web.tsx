/** Renders nothing in browsers. On phones, this card links to the web version. */
export const WebVersionLink = () => null
