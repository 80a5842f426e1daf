export {checkForUpdateAsync, fetchUpdateAsync, reloadAsync} from 'expo-updates'

/** On phones the whole program is installed, so nothing is missing after an update. */
export async function leaveReplacedProgram() {}
