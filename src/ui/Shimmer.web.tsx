/**
 * A colour layer that fades out and in. CSS animates it (`public/index.html`), since JavaScript is busy while something
 * loads.
 */
export const Shimmer = ({color}: {color: string}) => <div className="shimmer" style={{background: color}} />
