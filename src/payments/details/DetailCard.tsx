import {View} from 'react-native'
import {type CardProps, TitledCard} from '#/ui/TitledCard'

/** Facts of one kind, each a `DetailRow` or something else with a rule above it. */
export const DetailCard = ({children, ...card}: CardProps) => (
  <TitledCard {...card}>
    <View>{children}</View>
  </TitledCard>
)
