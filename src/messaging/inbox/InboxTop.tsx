import {StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {Pills} from '#/ui/Pills'
import {palette} from '#/ui/palette'
import {SearchBar} from '#/ui/SearchBar'
import {Text} from '#/ui/Text'
import {TouchableLink} from '#/ui/TouchableLink'
import {WFLogoIcon} from '#/ui/WFLogoIcon'
import {type Filter, filters} from './inboxItems'

type Props = {
  filter: Filter
  onFilter: (filter: Filter) => void
  onSearch: (phrase: string) => void
  isLoadingActivity: boolean
  isDeleting: boolean
  onDone: () => void
  onDeleteAll: () => void
}

/** The inbox's search field and filters, and the buttons of its deletion mode. */
export const InboxTop = ({isDeleting, onDone, onDeleteAll, ...props}: Props) => (
  <View style={styles.top}>
    {isDeleting ? (
      <View style={styles.panel}>
        <Text style={styles.explanation}>
          Clean up your inbox! Touch the red icon to the left of any message to permanently delete it.
        </Text>
        <Button text="Done" small onPress={onDone} />
        <TouchableLink
          type="button"
          text="💥 Clear all messages"
          textStyle={{color: Glob.get('dangerRed')}}
          onPress={onDeleteAll}
        />
      </View>
    ) : null}
    <Pills label="Show" pills={filters} selected={props.filter} onSelect={props.onFilter} />
    <SearchBar placeholder="Search" customWidth="92%" customStyle={styles.search} onChangeText={props.onSearch} />
    {props.isLoadingActivity ? (
      <View style={styles.loading}>
        <WFLogoIcon size={14} color={Glob.get('gray')} spinning />
        <Text style={styles.loadingText}>Loading child activity...</Text>
      </View>
    ) : null}
  </View>
)

const styles = StyleSheet.create({
  top: {paddingVertical: 8},
  panel: {margin: 16, padding: 16, alignItems: 'center', gap: 8, borderRadius: 16, backgroundColor: '#f5f5f7'},
  explanation: {fontSize: 15, lineHeight: 21, textAlign: 'center', color: palette.textPrimary},
  search: {marginTop: 4},
  loading: {marginTop: 12, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8},
  loadingText: {fontSize: 14, color: palette.textMuted},
})
