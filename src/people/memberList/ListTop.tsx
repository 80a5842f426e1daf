import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {Analytics} from '#/services/Analytics'
import {Button} from '#/ui/Button'
import {Text} from '#/ui/Text'
import {type FilterProps, MemberFilters} from './MemberFilters'

type Props = FilterProps & {
  count: number
  phrase: string
  hideTopSummary?: boolean
  hideFilters?: boolean
  onShowFilters: () => void
  /** Called with the height of this component. */
  onHeight: (height: number) => void
}

/** The number of listed members, and the filters. */
export function ListTop({count, phrase, hideTopSummary, hideFilters, onShowFilters, onHeight, ...filters}: Props) {
  const [showsFilters, setShowsFilters] = useState(false)
  const number = count.toLocaleString()
  return (
    <View style={styles.top} onLayout={({nativeEvent}) => onHeight(nativeEvent.layout.height)}>
      {hideTopSummary ? null : showsFilters ? (
        <Text style={styles.summary}>
          {number} {phrase}
        </Text>
      ) : (
        <>
          <Text style={styles.count}>{number}</Text>
          <Text style={styles.phrase}>{phrase}</Text>
        </>
      )}
      {showsFilters ? <MemberFilters {...filters} /> : null}
      {hideFilters || (showsFilters && hideTopSummary) ? null : (
        <Button
          text={showsFilters ? 'Hide filters' : 'Show filters'}
          small
          flat
          outline
          style={styles.button}
          onPress={() => {
            Analytics.logEvent(showsFilters ? 'touch_userList_hideFilters' : 'touch_userList_showFilters')
            setShowsFilters(!showsFilters)
            if (!showsFilters) onShowFilters()
          }}
        />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  top: {paddingHorizontal: 16},
  summary: {marginTop: 12, fontSize: 14, textAlign: 'center'},
  count: {marginTop: 12, fontSize: 40, fontWeight: 'bold', textAlign: 'center'},
  phrase: {fontSize: 18, textAlign: 'center'},
  button: {marginTop: 12},
})
