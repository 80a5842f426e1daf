import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {palette} from '#/ui/palette'
import type {Wait} from '#/ui/reading'
import {Text} from '#/ui/Text'
import {TitledCard} from '#/ui/TitledCard'

type Props = {
  title: string
  children: ReactNode
  wait?: Wait
  /** Skeletons that are shown while the content is loading. */
  placeholder?: ReactNode
}

/** A card that loads independently of the others. */
export const InfoCard = ({title, ...part}: Props) => (
  <TitledCard title={title}>
    <CardContent {...part} />
  </TitledCard>
)

/** The content, the placeholder while it is loading, or the error. */
export function CardContent({wait, placeholder, children}: Omit<Props, 'title'>) {
  if (wait?.isLoading && placeholder) {
    return (
      <View role="progressbar" aria-label="Loading" style={styles.placeholder}>
        {placeholder}
      </View>
    )
  }
  return wait?.isLoading || wait?.failure ? <LoadingOrErrorView wait={wait} isInline /> : children
}

/** Shown if a card has no content. */
export const EmptyText = ({text}: {text: string}) => <Text style={styles.nothing}>{text}</Text>

const styles = StyleSheet.create({
  placeholder: {gap: 14},
  nothing: {paddingVertical: 10, fontSize: 15, textAlign: 'center', color: palette.cardTextMuted},
})
