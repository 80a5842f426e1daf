export {getNetworkStateAsync as fetchNetworkState} from 'expo-network'
