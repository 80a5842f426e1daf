import type {ComponentProps} from 'react'
import {View} from 'react-native'
import {shadow} from '#/ui/Style'
import {ProductCard} from './ProductCard'
import {ProductForm} from './ProductForm'
import {productCardStyle} from './ProductSkeleton'

type Props = ComponentProps<typeof ProductForm> & {
  isEditing?: boolean
  /** True while any product of the list is being edited. The others are dimmed. */
  isEditingAProduct?: boolean
}

/** A product in the seller's list: a card, or a form while it is being edited. */
export const Product = ({isEditing, isEditingAProduct, ...product}: Props) =>
  isEditing ? (
    <View style={[productCardStyle, shadow(0.3, 20)]}>
      <ProductForm {...product} />
    </View>
  ) : (
    <View style={isEditingAProduct && {opacity: 0.3}}>
      <ProductCard {...product} />
    </View>
  )
