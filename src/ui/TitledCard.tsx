import type {ReactNode} from 'react'
import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {LoadingOrErrorView} from './LoadingOrErrorView'
import {palette} from './palette'
import {combineReads, type Wait} from './reading'
import {Style} from './Style'
import {Text} from './Text'

type Title = {
  title: string
  /** Small text below the title. */
  detail?: string
  icon?: ReactNode
}

export type CardProps = Title & {children?: ReactNode; style?: StyleProp<ViewStyle>}

type Props = CardProps & {
  /** Results of `useRead` and `useLive`. The content is rendered when all of them have loaded. */
  wait?: Wait | Wait[]
}

/** A white card with a title. */
export function TitledCard({children, style, wait = [], ...title}: Props) {
  const combinedWait = combineReads([wait].flat())
  return (
    <View style={[Style.get('card'), {gap: 12}, style]}>
      <CardTitle {...title} />
      {combinedWait.isLoading || combinedWait.failure ? <LoadingOrErrorView wait={combinedWait} isInline /> : children}
    </View>
  )
}

export const CardTitle = ({title, detail, icon}: Title) => (
  <View style={styles.row}>
    {icon ? <View style={styles.icon}>{icon}</View> : null}
    <View style={styles.texts}>
      <Text role="heading" aria-level={2} style={styles.title}>
        {title}
      </Text>
      {detail ? <Text style={styles.detail}>{detail}</Text> : null}
    </View>
  </View>
)

const styles = StyleSheet.create({
  row: {flexGrow: 1, flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 10},
  // As wide as the widest glyph, so that the titles of several cards line up.
  icon: {minWidth: 25, alignItems: 'center'},
  texts: {flex: 1},
  title: {fontSize: 18, fontWeight: 'bold', color: palette.textPrimary},
  detail: {marginTop: 2, fontSize: 14, color: '#5D5D5C'},
})
