import {type ComponentProps, type Ref, useImperativeHandle, useRef, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {type ListedPortal, PageList, tilesPerPage} from '#/blocks/portals/PageList'
import type {PagesHandle} from '#/blocks/portals/PageScroller'
import type {ReloadPortals} from '#/core/routes'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {EmptyHome} from './EmptyHome'
import {HomePaginationDots} from './HomePaginationDots'
import type {useHome} from './useHome'

type Props = {
  home: ReturnType<typeof useHome>
  /** The tiles of the home screen, or the search results. */
  portals: ListedPortal[]
  isEditing: boolean
  /** Leaves less space above the tiles. */
  condense: boolean
  mayCreate: boolean
  mayCustomize: boolean
  onHoldTile: () => void
  onPressAdd: () => void
  /** Reloads the app's list of screens, after one of them was changed. */
  onUpdatePortal: ReloadPortals
  /** Reloads the home screen. */
  checkRefresh: () => void
}

/** The pages of tiles on the home screen, with dots below them. */
export function HomeTiles({home, portals, isEditing, mayCreate, mayCustomize, ...props}: Props) {
  const footer = useRef<PagesHandle>(null)
  const pages = useRef<PagesHandle>(null)
  if (!home.isLoaded) return <LoadingOrErrorView wait={home.wait} />

  return (
    <View style={styles.tiles}>
      {portals.length === 0 ? (
        <EmptyHome
          isSearch={home.portals.length > 0}
          isAppEmpty={home.isAppEmpty}
          mayCreate={mayCreate}
          mayCustomize={mayCustomize}
        />
      ) : null}
      <PageList
        portals={portals}
        isSearch={portals !== home.portals}
        isEditing={isEditing}
        condense={props.condense}
        // Inactive portals are screens that the member may see, but that aren't on the home screen.
        userHasInactivePortals={home.inactivePortals.length > 0}
        userIsAllowedToCreatePortals={mayCreate}
        userIsAllowedToCustomizeHomeScreen={mayCustomize}
        toggleCustomizingHomeScreen={mayCustomize ? props.onHoldTile : undefined}
        onUpdatePortal={props.onUpdatePortal}
        checkRefresh={props.checkRefresh}
        pages={pages}
        setCurrentPage={page => footer.current?.turnTo(page)}
        onPressAddToHomeScreen={props.onPressAdd}
      />
      {isEditing ? null : (
        <PageFooter
          ref={footer}
          numberOfPages={Math.ceil(portals.length / tilesPerPage)}
          showCustomizeTip={mayCustomize && !home.wasCustomized}
          onTurn={page => pages.current?.turnTo(page)}
        />
      )}
    </View>
  )
}

type FooterProps = Omit<ComponentProps<typeof HomePaginationDots>, 'currentPage'> & {ref: Ref<PagesHandle>}

/** Dots for the pages. Has its own state for the current page, so that turning pages doesn't re-render the tiles. */
function PageFooter({ref, ...dots}: FooterProps) {
  const [currentPage, turnTo] = useState(0)
  useImperativeHandle(ref, () => ({turnTo}), [])
  return dots.numberOfPages > 1 ? <HomePaginationDots currentPage={currentPage} {...dots} /> : null
}

const styles = StyleSheet.create({
  tiles: {flex: 1, width: '100%', alignItems: 'center'},
})
