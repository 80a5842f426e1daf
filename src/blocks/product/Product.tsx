import type {ComponentProps} from 'react'
import {View} from 'react-native'
import {shadow} from '#/ui/Style'
import {ProductCard} from './ProductCard'
import {ProductForm} from './ProductForm'
import {productCard} from './ProductPlaceholder'

type Props = ComponentProps<typeof ProductForm> & {
  isEditing?: boolean
  /** Some product of the list is being edited. */
  isEditingAProduct?: boolean
}

/** A product as its owner sees it: as a card, or with all that can be changed. */
export const Product = ({isEditing, isEditingAProduct, ...product}: Props) =>
  isEditing ? (
    <View style={[productCard, shadow(0.3, 20)]}>
      <ProductForm {...product} />
    </View>
  ) : (
    <View style={isEditingAProduct && {opacity: 0.3}}>
      <ProductCard {...product} />
    </View>
  )
