/** Animated in CSS (public/index.html), since the page is busy enough while something loads. */
export const Shimmer = ({color}: {color: string}) => <div className="shimmer" style={{background: color}} />
