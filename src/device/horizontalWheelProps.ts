/** Props of a horizontal `ScrollView`. In browsers, they let the mouse wheel scroll it. Phones need none. */
export const horizontalWheelProps = {}
