import {type DimensionValue, View} from 'react-native'
import {Shimmer} from './Shimmer'

type Props = {width: DimensionValue; height: number; radius?: number; from?: string; to?: string}

/** A placeholder shape that shimmers between two colours while content loads. Round unless `radius` is given. */
export const Skeleton = ({width, height, radius = height / 2, from = '#eee', to = '#ddd'}: Props) => (
  <View style={{width, height, borderRadius: radius, backgroundColor: to, overflow: 'hidden'}}>
    <Shimmer color={from} />
  </View>
)
