import {useRef} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {type FoundPortal, PageList, tilesOnPage} from '#/blocks/portals/PageList'
import type {Navigation, OnUpdatePortal} from '#/core/routes'
import {EmptyHome} from './EmptyHome'
import {type Dots, HomePaginationDots} from './HomePaginationDots'
import type {useHomePortals} from './useHomePortals'

type Props = {
  navigation: Navigation
  home: ReturnType<typeof useHomePortals>
  /** The home screen's tiles, or what a search has found. */
  shown: FoundPortal[]
  isEditing: boolean
  condense: boolean
  mayCreate: boolean
  mayCustomize: boolean
  onHoldTile: () => void
  onPressAdd: () => void
  onUpdatePortal: OnUpdatePortal
  checkRefresh: () => void
}

/** Everything below the strip. */
export function HomeTiles({navigation, home, shown, isEditing, mayCreate, mayCustomize, ...props}: Props) {
  const dots = useRef<Dots>(null)
  if (!home.isLoaded) return <ActivityIndicator size="large" color="white" style={styles.spinner} />

  const numberOfPages = Math.ceil(shown.length / tilesOnPage)
  return (
    <View style={styles.tiles}>
      {shown.length === 0 ? (
        <EmptyHome isSearch={home.portals.length > 0} appIsEmpty={home.appIsEmpty} mayCreate={mayCreate} />
      ) : null}
      <PageList
        navigation={navigation}
        portals={shown}
        isEditing={isEditing}
        condense={props.condense}
        userHasInactivePortals={home.inactivePortals.length > 0}
        userIsAllowedToCreatePortals={mayCreate}
        userIsAllowedToCustomizeHomeScreen={mayCustomize}
        toggleCustomizingHomeScreen={mayCustomize ? props.onHoldTile : undefined}
        onUpdatePortal={props.onUpdatePortal}
        checkRefresh={props.checkRefresh}
        setCurrentPage={page => dots.current?.turnTo(page)}
        onPressAddToHomeScreen={props.onPressAdd}
      />
      {numberOfPages > 1 && !isEditing ? (
        <HomePaginationDots
          ref={dots}
          numberOfPages={numberOfPages}
          showCustomizeTip={mayCustomize && !home.wasCustomized}
        />
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  tiles: {flex: 1, width: '100%', alignItems: 'center'},
  spinner: {marginTop: 50},
})
