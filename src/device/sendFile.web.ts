/** Not needed: browsers themselves leave picked files on the disk. */
export const sendFile = null
