/** Renders nothing: buying phone credits in the browser isn't built yet. See docs/hosting.md. */
export const MoreCredits = () => null
