import {useCallback, useState, useSyncExternalStore} from 'react'
import {BannerMessage} from '#/blocks/BannerMessage'
import {AddPortalsToHomeScreen} from '#/blocks/portals/AddPortalsToHomeScreen'
import {mayArrangeHome} from '#/core/portals'
import type {GlobalConfig, Portal} from '#/core/records'
import type {ReloadPortals, ScreenProps} from '#/core/routes'
import {isAppStoreReviewer} from '#/people/isAppStoreReviewer'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {useDialog} from '#/ui/AlertModal'
import {BottomSheetModal} from '#/ui/BottomSheetModal'
import {NavBar} from '#/ui/NavBar'
import {useClosedByBack} from '#/ui/useClosedByBack'
import {useIsOutdated} from '#/ui/useIsOutdated'
import {useNavigation} from '#/ui/useNavigation'
import {useWhen} from '#/ui/useWhen'
import {WebPageMetaTitle} from '#/ui/WebPageMetaTitle'
import {openInitialDeepLink} from './deepLink'
import {ForcedUpdate} from './ForcedUpdate'
import {HomeFrame} from './HomeFrame'
import {HomeHeader} from './HomeHeader'
import {HomePreview} from './HomePreview'
import {HomeStrip} from './HomeStrip'
import {HomeTiles} from './HomeTiles'
import {homeStripKind} from './homeStripKind'
import {identifyMemberAndAssignType} from './identifyMemberAndAssignType'
import {offerSignOutForInvitation} from './offerSignOutForInvitation'
import {RightButton} from './RightButton'
import {rightButtonKind} from './rightButtonKind'
import {showDueDialogs} from './showDueDialogs'
import {useBanner} from './useBanner'
import {useEnsureCustomer} from './useEnsureCustomer'
import {useHome} from './useHome'
import {useHomeSearch} from './useHomeSearch'
import {useNewMessageBanner} from './useNewMessageBanner'
import {useOpenedPushes} from './useOpenedPushes'
import {useStartVisit} from './useStartVisit'
import {useUpdateSessionPrivileges} from './useUpdateSessionPrivileges'

type Props = Partial<ScreenProps<'root'>> & {
  /** Renders a read-only preview, with other settings if there is a `globalConfigOverride`. */
  isFromMiniScreen?: boolean
  globalConfigOverride?: GlobalConfig
}

export const Root = ({isFromMiniScreen, globalConfigOverride}: Props) =>
  isFromMiniScreen ? <HomePreview config={globalConfigOverride} /> : <Home />

/** Ends the editing mode when the user presses Escape or Back. Otherwise, a phone's back key would close the app. */
function FinishOnBack({onFinish}: {onFinish: () => void}) {
  useClosedByBack(onFinish)
  return null
}

const noPortals: Portal[] = []

/** The home screen of an app that the user has joined. It has no back button. */
function Home() {
  const navigation = useNavigation()
  useStartVisit()
  useOpenedPushes()

  const [isMemberView, setIsMemberView] = useState(false)
  const turnOffAdminPrivileges = useCallback(() => setIsMemberView(true), [])
  const home = useHome(isMemberView)
  const {member} = home
  const privileges = useUpdateSessionPrivileges(member, isMemberView)
  const mayCustomize = mayArrangeHome(privileges)
  useNewMessageBanner(member)
  // The search also finds screens that aren't on the home screen, but only if the member may add them.
  const search = useHomeSearch(home.portals, mayCustomize ? home.inactivePortals : noPortals)
  const banner = useBanner()
  const isOutdated = useIsOutdated('required')
  const customer = useEnsureCustomer()

  const [isEditing, setIsEditing] = useState(false)
  const [isAdding, setIsAdding] = useState(false)
  const [hasTutorial, setHasTutorial] = useState(false)
  // The tutorial can mark the "Admin" button as the next one to tap.
  const [isAdminMarked, setIsAdminMarked] = useState(false)
  const showDialog = useDialog()
  const [app] = useState(() => Database.fetchAppMetadata().catch(() => null))

  const customize = (source: {isFromLongPressingTile?: true; isFromAlertModal?: true} = {}) => {
    Analytics.logEvent('touch_root_customize', {isFromLongPressingTile: false, isFromAlertModal: false, ...source})
    Database.userCustomizedHomeScreen().catch(() => {})
    search.clear()
    setIsEditing(true)
  }
  const finishEditing = () => {
    Analytics.logEvent('touch_root_customizeDone')
    search.clear()
    setIsEditing(false)
  }
  const openPortalList = () => {
    setIsAdding(true)
    void home.findNewPortals()
  }
  const refresh = () => {
    void home.refresh()
    void banner.refetch()
  }
  const onUpdatePortal: ReloadPortals = async (onDone, refreshesHome = true) => {
    const allPortals = await home.reloadAll()
    onDone?.(allPortals)
    if (refreshesHome) refresh()
  }

  useWhen(member, loadedMember => {
    // If the member has no account type, this assigns one and reloads the home screen, since types may have different
    // screens.
    identifyMemberAndAssignType(loadedMember, home.refresh)
    showDueDialogs(loadedMember, {
      navigation,
      app,
      showDialog,
      customize: mayCustomize ? () => customize({isFromAlertModal: true}) : undefined,
      showTutorial: () => setHasTutorial(true),
    })
      // The user may have opened the link of an invitation for another e-mail address.
      .then(() => offerSignOutForInvitation(showDialog))
      .catch(() => {})
  })
  useWhen(home.isLoaded, () => openInitialDeepLink(navigation, [...home.portals, ...home.inactivePortals]))

  // If this screen renders while another app is open, it gets that app's colours. So it renders again when the user
  // returns and the configuration is another one.
  const listenToFocus = useCallback((onFocus: () => void) => navigation.addListener('focus', onFocus), [navigation])
  const config = useSyncExternalStore(listenToFocus, Rex.getConfig) ?? {}

  if (isOutdated) {
    return (
      <HomeFrame color={config.colors?.background}>
        <NavBar text={config.names?.full} cannotNavigateBack />
        <ForcedUpdate />
      </HomeFrame>
    )
  }

  const isDemoAccount = isAppStoreReviewer()
  const visibleBanner = isDemoAccount ? null : banner.banner
  // Creators don't see their tutorial while they view the app as a member.
  const isTutorialVisible = hasTutorial && !isMemberView
  const strip = homeStripKind({
    isEditing,
    hasTutorial: isTutorialVisible,
    hasSearch: Boolean(config.searchBarEnabled),
    hasBanner: visibleBanner !== null,
  })
  const button = rightButtonKind({
    isEditing,
    mayCustomize,
    hasBilling: Boolean(config.commerceBillingEnabled),
    isDemoAccount,
    isCustomerLoaded: !customer.isLoading,
  })

  return (
    <HomeFrame color={config.colors?.background}>
      <HomeHeader
        member={member}
        isEditing={isEditing}
        privileges={privileges}
        turnOffAdminPrivileges={turnOffAdminPrivileges}
        checkRefresh={refresh}
        onUpdatePortal={onUpdatePortal}
        unopenedTutorialTask={isAdminMarked}
        hideUnopenedTutorialTask={() => setIsAdminMarked(false)}
        RightButton={
          <RightButton
            kind={button}
            isFaint={home.isAppEmpty}
            customer={customer.value}
            onCustomize={home.isLoaded ? () => customize() : undefined}
            onFinish={finishEditing}
          />
        }
      />
      {visibleBanner && !isEditing ? <BannerMessage {...visibleBanner} onPressClose={banner.close} /> : null}
      <HomeStrip
        kind={home.isLoaded ? strip : null}
        onSearch={search.find}
        onPressAdd={openPortalList}
        onPressTutorial={() => navigation.push('tutorial', {showUnopenedTutorialTask: () => setIsAdminMarked(true)})}
        onCloseTutorial={() => setHasTutorial(false)}
      />
      <HomeTiles
        home={home}
        portals={search.portals}
        isEditing={isEditing}
        condense={visibleBanner !== null && isTutorialVisible}
        mayCreate={privileges.includes('EditAllPortals')}
        mayCustomize={mayCustomize}
        onHoldTile={() => customize({isFromLongPressingTile: true})}
        onPressAdd={openPortalList}
        onUpdatePortal={onUpdatePortal}
        checkRefresh={refresh}
      />
      {isAdding && home.isLoaded ? (
        <BottomSheetModal
          fullStyle
          onClose={() => setIsAdding(false)}
          content={<AddPortalsToHomeScreen checkRefresh={refresh} portalsToHide={home.hiddenFeeds} />}
        />
      ) : null}
      {isEditing ? <FinishOnBack onFinish={finishEditing} /> : null}
      <WebPageMetaTitle title={config.names?.full} />
    </HomeFrame>
  )
}
