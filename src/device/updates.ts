export {checkForUpdateAsync, fetchUpdateAsync, reloadAsync} from 'expo-updates'

/**
 * In browsers, this reloads the page if the server has a newer version, and so no longer the files of the running one.
 * Phones have all files installed, so there is nothing to do.
 */
export async function reloadIfReplaced() {}
