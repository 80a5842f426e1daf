/**
 * On phones, this function uploads a file without loading it into memory. Browsers don't need it, since they leave
 * picked files on the disk anyway.
 */
export const uploadFromDisk = null
