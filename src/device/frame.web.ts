/** The page's body is the phone: public/index.html gives it its shape. */
export const frame = {width: document.body.clientWidth, height: document.body.clientHeight}
