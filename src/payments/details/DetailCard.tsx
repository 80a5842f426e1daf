import {View} from 'react-native'
import {type CardProps, TitledCard} from '#/ui/TitledCard'

/** A card of related facts. Each is a `DetailRow`, or something else that draws a line above itself. */
export const DetailCard = ({children, ...card}: CardProps) => (
  <TitledCard {...card}>
    <View>{children}</View>
  </TitledCard>
)
