/** The browser itself moves it, as public/index.html says: a drawn film would keep the page busy as long as there is news. */
export const Pulse = () => <div className="pulse" />
