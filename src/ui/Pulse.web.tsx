/**
 * The pulsing dot that marks something new. It is animated in CSS (public/index.html), since a Lottie animation would
 * use CPU time as long as the dot is visible.
 */
export const Pulse = () => <div className="pulse" />
