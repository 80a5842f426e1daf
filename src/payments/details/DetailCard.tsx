import {View} from 'react-native'
import {type CardProps, TitledCard} from '#/ui/TitledCard'

/** A card of related facts, mostly `DetailRow`s. Each row draws the line above itself. */
export const DetailCard = ({children, ...card}: CardProps) => (
  <TitledCard {...card}>
    <View>{children}</View>
  </TitledCard>
)
