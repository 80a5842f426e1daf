/** The browser itself moves it, as public/index.html says: the page has enough to do while something loads. */
export const Shimmer = ({color}: {color: string}) => <div className="shimmer" style={{background: color}} />
