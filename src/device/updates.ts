export {checkForUpdateAsync, fetchUpdateAsync, reloadAsync} from 'expo-updates'
