export {checkForUpdateAsync, fetchUpdateAsync, reloadAsync} from 'expo-updates'

/**
 * In browsers, this reloads the page if a newer version has been published, since the server no longer has the files of
 * the old version. On phones it does nothing: all files are installed there.
 */
export async function reloadIfNewVersionPublished() {}
