/** Animated in CSS (public/index.html): a Lottie animation would use CPU time as long as there is news. */
export const Pulse = () => <div className="pulse" />
