export {getNetworkStateAsync as fetchNetworkState, type NetworkState} from 'expo-network'
