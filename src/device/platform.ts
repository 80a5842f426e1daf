import {Platform} from 'react-native'

export const platformOS = Platform.OS
