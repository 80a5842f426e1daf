/*
 * Shows the list of apps with a search field and opens the app that is tapped. The apps are read
 * together with the ones that the user created or joined, and `visibleApps` removes what this
 * viewer may not see. The rest becomes rows: sections for the full list, or plain matches when a
 * search narrows it. Row keys, heights and callbacks are kept stable for the long list.
 */
import {useCallback, useDeferredValue, useMemo, useRef, useState} from 'react'
import {type FlatList, StyleSheet, View} from 'react-native'
import {searchItems} from '#/core/search'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {ListScreen} from '#/ui/ListScreen'
import {NavBarButton} from '#/ui/NavBarButton'
import {useRead} from '#/ui/reading'
import {SearchBar} from '#/ui/SearchBar'
import {Text} from '#/ui/Text'
import {build} from '#build/build'
import {useEnterApp} from '../useEnterApp'
import {DirectoryHeader} from './DirectoryHeader'
import {DirectoryRow, heightOf} from './DirectoryRow'
import {directoryRows, type Entry, type Row, suggestedAppIDs, type Viewer, visibleApps} from './directory'
import {isForSchools, subtitleFor, titleFor} from './directoryTexts'
import {MissingSchool} from './MissingSchool'

type Props = {comesFromAnApp?: boolean; fullName?: string; appsJoined?: string[]}

const {slug} = build

/**
 * Reads the services anew at each call. The component uses the result for its texts, while
 * `readApps` calls this again after its requests have ended, so the filter works with the login
 * state of that moment.
 */
const currentViewer = (): Viewer => ({
  slug,
  metaApp: Rex.getMetaApp(),
  isSignedIn: Rex.getLoginStatus(),
  isStaff: Database.userIsSuperAdmin(),
  userID: Firebase.getUserID(),
})

async function readApps() {
  // The three reads run at the same time, and a failure of one fails the whole read. Visitors have
  // no joined apps to fetch, so they get an empty list without a request.
  const [all, createdAppIDs, ownAppIDs] = await Promise.all([
    Database.vantiloFetchAllAppsMetadata(),
    School.appIDsCreatedOnDevice(),
    Rex.getLoginStatus() ? Database.fetchJoinedAppIDs() : [],
  ])
  // Without any metadata, the directory is empty rather than failing in `visibleApps`, which needs
  // an object.
  return visibleApps(all ?? {}, {...currentViewer(), createdAppIDs, ownAppIDs})
}

/** All apps that the user can join or open. */
export function Directory({comesFromAnApp, fullName, appsJoined}: Props) {
  const viewer = currentViewer()
  const directory = useRead(readApps, [])
  const apps = directory.value
  const list = useRef<FlatList<Row>>(null)
  // Undefined until the user first types, which skips the search altogether.
  const [searchText, setSearchText] = useState<string>()
  // The rows are updated after the text field, so that typing stays fast.
  const deferredSearchText = useDeferredValue(searchText)
  const {open, isOpening} = useEnterApp('push', fullName)

  const rows = useMemo(() => {
    if (!apps) return []
    const matches = deferredSearchText === undefined ? apps : searchItems(apps, deferredSearchText, 'name')
    // Fewer matches than apps means that the search narrows the list. Of 40 apps, 12 matches give
    // 12 rows without headings, in the order of the search. If all 40 match, the sections stay.
    return matches.length < apps.length
      ? matches.map(app => ({app}))
      : directoryRows(matches, slug, suggestedAppIDs(slug, appsJoined))
  }, [apps, deferredSearchText, appsJoined])

  // `DirectoryRow` is memoized, so a new function on each render would make all its rows render
  // again while the user types.
  const join = useCallback(
    (app: Entry) => {
      Analytics.logEvent('touch_vantiloJoin_selectApp', app)
      // `davevarazarer` is the build for campuses. There, opening a campus also selects its edition.
      open({...app, metaAppID: slug === 'davevarazarer' ? Glob.get('davevarAzarerApps')[app.key] : undefined})
    },
    [open],
  )
  const renderRow = useCallback((row: Row) => <DirectoryRow row={row} onPress={join} />, [join])

  // Jumps to the top without animation, so that the new results are seen from their start even if
  // the user had scrolled down.
  const search = (text: string) => {
    setSearchText(text)
    list.current?.scrollToOffset({offset: 0, animated: false})
  }
  // Help is offered in the builds for schools, and in the build for campuses only while the user
  // is still choosing a campus.
  const offersHelp = isForSchools(slug) || (slug === 'davevarazarer' && !viewer.isSignedIn)

  return (
    <ListScreen
      // This screen belongs to the platform, not to an app.
      isVantilo
      buttonColor="white"
      RightButton={isOpening ? <NavBarButton type="loading" /> : null}
      header={
        <DirectoryHeader title={titleFor(viewer, comesFromAnApp)} subtitle={subtitleFor(viewer)}>
          {apps && apps.length > 8 ? (
            <SearchBar placeholder={isForSchools(slug) ? 'Search for your school' : 'Search'} onChangeText={search} />
          ) : null}
        </DirectoryHeader>
      }
      footer={apps && offersHelp ? <MissingSchool /> : null}
      outerStyle={styles.screen}
      wait={directory}
      list={list}
      rows={rows}
      rowKey={rowKey}
      renderRow={renderRow}
      heightOf={heightOf}
      emptyView={
        <View style={styles.empty}>
          <Text style={styles.nothing}>No communities found</Text>
          <Text style={styles.hint}>Try searching for something else.</Text>
        </View>
      }
    />
  )
}

/**
 * The prefix keeps headings apart from apps: a heading "Other" gets the key "# Other", which
 * differs from an app with the key "Other". Keys stay unique because an app is listed only once.
 */
const rowKey = (row: Row) => ('app' in row ? row.app.key : `# ${row.heading}`)

const styles = StyleSheet.create({
  screen: {backgroundColor: Glob.get('primaryColor')},
  empty: {marginTop: 20, marginHorizontal: 25, alignItems: Glob.deviceHasTabletDimensions() ? 'center' : 'flex-start'},
  nothing: {fontSize: 18, fontWeight: 'bold', color: 'white'},
  hint: {fontSize: 14, color: 'white'},
})
