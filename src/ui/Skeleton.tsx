import {type DimensionValue, View} from 'react-native'
import {Shimmer} from './Shimmer'

type Props = {width: DimensionValue; height: number; radius?: number; from?: string; to?: string}

/** A shape, round unless told otherwise, that shimmers between two colours where something is still on its way. */
export const Skeleton = ({width, height, radius = height / 2, from = '#eee', to = '#ddd'}: Props) => (
  <View style={{width, height, borderRadius: radius, backgroundColor: to, overflow: 'hidden'}}>
    <Shimmer color={from} />
  </View>
)
