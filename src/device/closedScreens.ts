/** In browsers, keeps the Forward button from reopening closed screens. Phones have no such button. */
export const forgetClosedScreens = () => {}
