export {checkForUpdateAsync, fetchUpdateAsync, reloadAsync} from 'expo-updates'

/** Not needed on phones: the whole program is installed, so no file is missing after an update. */
export async function reloadIfReplaced() {}
