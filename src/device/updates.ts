export {checkForUpdateAsync, fetchUpdateAsync, reloadAsync} from 'expo-updates'

/** A phone has all of the program that it began with. */
export async function leaveReplacedProgram() {}
