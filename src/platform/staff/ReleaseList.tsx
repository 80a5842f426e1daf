import {ScrollView, StyleSheet, View} from 'react-native'
import {pluralize} from '#/core/text'
import {Glob} from '#/services/Glob'
import {CheckMark} from '#/ui/Checkbox'
import {palette} from '#/ui/palette'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {TouchableLink} from '#/ui/TouchableLink'
import type {Release} from './releaseOptions'

type Props = {question: string; releases: Release[]; selection: string[]; onSelect: (ids: string[]) => void}

/** Lets staff select what to publish, build or submit: web apps, and builds for the app stores. */
export const ReleaseList = ({question, releases, selection, onSelect}: Props) => (
  <>
    <Text style={[Style.get('subheaderText'), styles.question]}>{question}</Text>
    {selection.length > 0 ? (
      <View style={styles.summary}>
        <Text style={styles.count}>{pluralize(selection.length, 'app')} selected</Text>
        <TouchableLink type="button" text="Unselect All" onPress={() => onSelect([])} />
      </View>
    ) : null}
    <ScrollView nestedScrollEnabled style={styles.box}>
      {releases.map(release => {
        const isSelected = selection.includes(release.id)
        const others = selection.filter(id => id !== release.id)
        return (
          <Row
            key={release.id}
            release={release}
            isSelected={isSelected}
            onPress={() => onSelect(isSelected ? others : [...others, release.id])}
          />
        )
      })}
    </ScrollView>
  </>
)

function Row({release, isSelected, onPress}: {release: Release; isSelected: boolean; onPress: () => void}) {
  const {id, name, slug, isWebApp, version, androidBuild, iosBuild} = release
  return (
    <Touchable
      accessibilityRole="checkbox"
      aria-checked={isSelected}
      style={[styles.row, isWebApp && styles.web, isSelected && styles.selected]}
      onPress={onPress}
    >
      <CheckMark checked={isSelected} />
      <View style={styles.names}>
        <Text style={styles.name}>{name}</Text>
        <Text style={styles.slug}>{isWebApp ? id : slug}</Text>
      </View>
      {isWebApp ? (
        <Text style={styles.badge}>🌐 WEB</Text>
      ) : (
        <>
          <Text style={styles.slug}>v{version || 'N/A'}</Text>
          <Text style={styles.badge}>iOS {iosBuild || 'N/A'}</Text>
          <Text style={styles.badge}>Android {androidBuild || 'N/A'}</Text>
        </>
      )}
    </Touchable>
  )
}

const styles = StyleSheet.create({
  question: {marginVertical: 8},
  summary: {flexDirection: 'row', justifyContent: 'space-between', marginBottom: 8},
  count: {fontWeight: 'bold'},
  box: {maxHeight: 400, borderWidth: 1, borderColor: Glob.get('light gray'), borderRadius: 10},
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    padding: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: Glob.get('light gray'),
  },
  web: {backgroundColor: '#f2f8ff'},
  selected: {backgroundColor: '#e8e7fb'},
  names: {flex: 1},
  name: {fontSize: 15},
  slug: {fontSize: 12, color: palette.textMuted},
  badge: {paddingHorizontal: 6, paddingVertical: 3, borderRadius: 6, fontSize: 11, backgroundColor: '#eee'},
})
