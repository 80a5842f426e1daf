import {use} from 'react'
import {StyleSheet, View} from 'react-native'
import type {ProductBlock} from '#/core/blocks'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {Dropdown} from '#/ui/Dropdown'
import {FieldHeading} from '#/ui/FieldHeading'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import type {EditorProps} from '../editing/editorProps'
import {TapToEdit} from '../editing/TapToEdit'
import {ProductCard} from './ProductCard'
import {ProductSkeleton} from './ProductSkeleton'
import {cardOf, productChoices} from './products'
import {ShopContext} from './ShopProvider'
import {useProduct} from './useProduct'

/** Selects the product that a block sells. */
export function ProductEditor({item, edit, state}: EditorProps<ProductBlock>) {
  const {products, productsWait} = use(ShopContext)
  const {product} = useProduct(item.productID)
  if (state !== 'open') {
    return (
      <TapToEdit edit={edit} state={state} label={`Product: ${product?.name ?? 'none yet'}`}>
        {product ? <ProductCard {...cardOf(product)} shrinkText /> : <ProductSkeleton />}
      </TapToEdit>
    )
  }
  return (
    <View style={styles.picker}>
      <FieldHeading text="Product" />
      {products.length > 0 ? (
        <Dropdown
          enableAutocomplete
          flexibleWidth
          placeholder="Select a product..."
          value={item.productID}
          items={productChoices(products)}
          onSelect={productID => edit.change({productID})}
        />
      ) : productsWait.isLoading || productsWait.failure ? (
        <LoadingOrErrorView wait={productsWait} isInline />
      ) : (
        <Text style={styles.note}>There are no products to choose from.</Text>
      )}
      {Rex.getSessionMemory('adminPrivileges')?.includes('Commerce') ? (
        <Text style={styles.note}>You can add and edit products within the Vantilo Payments section of the app.</Text>
      ) : null}
      <Button text="✓ Done" small color={palette.textSecondary} onPress={edit.close} />
    </View>
  )
}

const styles = StyleSheet.create({
  picker: {padding: 15},
  note: {marginVertical: 10, color: Glob.get('gray')},
})
