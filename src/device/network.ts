import {addNetworkStateListener, getNetworkStateAsync, type NetworkState} from 'expo-network'

let latest: NetworkState | undefined
const note = (state: NetworkState) => {
  latest = state
}
addNetworkStateListener(note)
getNetworkStateAsync().then(note, () => {})

/** Whether the device reports that it has no internet. If this is false, the connection may still be broken. */
export const isOffline = () => latest?.isInternetReachable === false

export const fetchNetworkState = getNetworkStateAsync
