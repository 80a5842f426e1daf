import {addNetworkStateListener, getNetworkStateAsync, type NetworkState} from 'expo-network'

let latest: NetworkState | undefined
const note = (state: NetworkState) => {
  latest = state
}
addNetworkStateListener(note)
getNetworkStateAsync().then(note, () => {})

/** Whether the device itself reports that it has no internet. Even if it doesn't, the connection may be broken. */
export const isOffline = () => latest?.isInternetReachable === false

export const fetchNetworkState = getNetworkStateAsync
