import type {ReactNode} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {formatCentsShort} from '#/money/amounts'
import {Glob} from '#/services/Glob'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {productCardStyle} from './ProductSkeleton'
import {type ProductCardFields, periodTextOf} from './products'

type Props = ProductCardFields & {
  shrinkText?: boolean
  /** The buyer's controls. A card without them is for the seller, and says whether the product is shippable. */
  children?: ReactNode
}

export function ProductCard({
  isArchived,
  name,
  price,
  description,
  shippable,
  customerSetsPrice,
  image,
  shrinkText,
  children,
  ...product
}: Props) {
  const interval = periodTextOf(product)
  const size = (points: number) => ({fontSize: points * (shrinkText ? 0.8 : 1)})
  return (
    <View style={productCardStyle}>
      <View style={styles.row}>
        <ProductPicture image={image} shippable={shippable} />
        <View style={styles.words}>
          <View style={[styles.row, styles.heading]}>
            <Text style={[styles.name, size(18)]}>{name}</Text>
            <View style={styles.price}>
              {isArchived ? (
                <Text style={[styles.gray, size(12)]}>No longer sold</Text>
              ) : customerSetsPrice ? (
                <Text style={[styles.gray, size(12)]}>Custom amount</Text>
              ) : (
                <Text style={[styles.amount, size(18)]}>{formatCentsShort(price)}</Text>
              )}
              {interval && !isArchived ? <Text style={size(12)}>per {interval}</Text> : null}
            </View>
          </View>
          {description ? <Text style={[styles.gray, size(16)]}>{description}</Text> : null}
        </View>
      </View>
      {shippable && !children && !isArchived ? (
        <Text style={[styles.gray, styles.shippable, size(12)]}>Shippable</Text>
      ) : null}
      {children}
    </View>
  )
}

export const ProductPicture = ({image, shippable}: Pick<Props, 'image' | 'shippable'>) => (
  <Image
    source={image ? {uri: image} : Glob.get(shippable ? 'cardboardBoxClosed' : 'shoppingCart')}
    alt=""
    style={styles.picture}
  />
)

const styles = StyleSheet.create({
  row: {flexDirection: 'row', gap: 12},
  words: {flex: 1, gap: 4},
  // On narrow phones the price wraps below the name, which would otherwise have one letter per line.
  heading: {flexWrap: 'wrap', rowGap: 2},
  name: {flexGrow: 1, flexShrink: 1, flexBasis: 90, fontWeight: 'bold'},
  price: {marginLeft: 'auto', alignItems: 'flex-end'},
  amount: {fontWeight: 'bold'},
  gray: {color: palette.textMuted},
  shippable: {textAlign: 'right'},
  picture: {width: 80, height: 80, borderRadius: 10},
})
