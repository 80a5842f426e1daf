import {View, type ViewStyle} from 'react-native'
import {PostSkeleton} from '#/ui/PostSkeleton'
import {shadow} from '#/ui/Style'

export const productCardStyle: ViewStyle = {
  width: '90%',
  alignSelf: 'center',
  marginVertical: 10,
  padding: 15,
  borderRadius: 15,
  backgroundColor: 'white',
  ...shadow(0.2, 5),
}

export const ProductSkeleton = () => (
  <View style={productCardStyle}>
    <PostSkeleton />
  </View>
)
