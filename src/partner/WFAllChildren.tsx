import {useMemo, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {sortByName, wfFullName} from '#/core/names'
import type {Child} from '#/core/partnerRecords'
import type {ScreenProps} from '#/core/routes'
import {listSchoolChildren, schoolClassrooms} from '#/people/connectedSchool'
import {type ChildFilters, childStatuses, classroomPills, filterChildren} from '#/people/filterChildren'
import {Analytics} from '#/services/Analytics'
import {ChildCard} from '#/ui/ChildCard'
import {ListScreen} from '#/ui/ListScreen'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {PersonSkeleton} from '#/ui/PersonSkeleton'
import {Pills} from '#/ui/Pills'
import {combineReads, useRead} from '#/ui/reading'
import {SearchBar} from '#/ui/SearchBar'
import {Text} from '#/ui/Text'
import {NoChildren} from './NoChildren'

const rowKey = ({id}: Child) => String(id)

/** All children of the connected school, filtered by classroom, status and name. */
export function WFAllChildren({navigation}: ScreenProps<'wfAllChildren'>) {
  const children = useRead(async () => sortByName(await listSchoolChildren(), wfFullName), [])
  const classrooms = useRead(schoolClassrooms, [])
  const [classroom, setClassroom] = useState('all')
  const [status, setStatus] = useState<ChildFilters['status']>('current')
  const [query, setQuery] = useState('')

  const listedChildren = useMemo(
    () => filterChildren(children.value ?? [], {classroom, status, query}),
    [children.value, classroom, status, query],
  )
  const isLoading = children.isLoading || classrooms.isLoading
  // The list works without the classrooms' names, so only a failure to load the children counts.
  const {failure} = children

  const countText = () => {
    if (isLoading) return 'Loading...'
    if (failure) return ''
    return listedChildren.length === 0
      ? 'No children found'
      : `${listedChildren.length} ${listedChildren.length === 1 ? 'child' : 'children'}`
  }
  const emptyContent = () => {
    if (isLoading) return <Placeholders />
    if (failure) return <LoadingOrErrorView wait={combineReads([children, classrooms])} isInline />
    return children.value?.length === 0 ? <NoChildren /> : undefined
  }
  const top = (
    <View>
      <Text style={styles.count}>{countText()}</Text>
      <Pills
        wraps
        label="Classroom"
        pills={classroomPills(Object.values(classrooms.value ?? {}))}
        selected={classroom}
        onSelect={classroomID => {
          Analytics.logEvent('touch_wfAllChildren_filterClassroom', {classroomID})
          setClassroom(classroomID)
        }}
      />
      <Pills
        wraps
        label="Status"
        pills={childStatuses}
        selected={status}
        onSelect={newStatus => {
          Analytics.logEvent('touch_wfAllChildren_filterStatus', {status: newStatus})
          setStatus(newStatus)
        }}
        style={styles.ruled}
      />
      <SearchBar placeholder="Search by name" onChangeText={setQuery} customStyle={styles.search} />
    </View>
  )
  return (
    <ListScreen
      title="All Children"
      rows={isLoading ? [] : listedChildren}
      rowKey={rowKey}
      renderRow={child => (
        <View style={styles.row}>
          <ChildCard
            child={child}
            classrooms={classrooms.value}
            onPress={() =>
              navigation.push('wfChildDetails', {
                childID: child.id,
                onUpdateChild: () => void children.refetchSilently(),
              })
            }
          />
        </View>
      )}
      top={top}
      emptyView={emptyContent()}
      onRefresh={() => Promise.all([children.refetch(), classrooms.refetch()])}
    />
  )
}

const Placeholders = () => (
  <View aria-busy style={styles.row}>
    {Array.from({length: 10}, (_, n) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the placeholders are identical.
      <View key={n} style={styles.placeholder}>
        <PersonSkeleton />
      </View>
    ))}
  </View>
)

const styles = StyleSheet.create({
  count: {marginTop: 16, marginBottom: 4, paddingHorizontal: 16, fontSize: 24, fontWeight: 'bold', color: '#212529'},
  ruled: {borderBottomWidth: 1, borderBottomColor: '#f0f0f0'},
  search: {marginBottom: 12},
  row: {paddingHorizontal: 16},
  placeholder: {paddingVertical: 12},
})
