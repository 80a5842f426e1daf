/** Props that let users press an element with the keyboard. Phones need none, since their system does this itself. */
export const keyPressProps = {}
