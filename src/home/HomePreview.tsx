import {BannerMessage} from '#/blocks/BannerMessage'
import {PageList} from '#/blocks/portals/PageList'
import type {GlobalConfig} from '#/core/records'
import {Rex} from '#/services/Rex'
import {barColorOf, barTextColor} from '#/ui/barTextColor'
import {HomeBar} from '#/ui/HomeBar'
import {HomeFrame} from './HomeFrame'
import {HomeStrip} from './HomeStrip'
import {homeStripKind} from './homeStripKind'
import {RightButton} from './RightButton'
import {rightButtonKind} from './rightButtonKind'
import {useBanner} from './useBanner'

type Props = {config?: GlobalConfig}

/** Read-only preview of the member's home screen, for example with settings that an admin hasn't saved yet. */
export function HomePreview({config = Rex.getConfig() ?? {}}: Props) {
  const {banner} = useBanner()
  const {names, colors, searchBarEnabled, commerceBillingEnabled, portalsConfigCustomizationDisabled} = config
  // The element between the bar and the tiles: here the search field, or nothing.
  const strip = homeStripKind({hasSearch: Boolean(searchBarEnabled), hasBanner: banner !== null})
  const button = rightButtonKind({
    mayCustomize: !portalsConfigCustomizationDisabled,
    hasBilling: Boolean(commerceBillingEnabled),
  })

  return (
    <HomeFrame color={colors?.background}>
      <HomeBar
        customizing={false}
        text={names?.full ?? ''}
        barColor={barColorOf(config)}
        color={barTextColor(barColorOf(config), colors?.navbarText)}
        RightButton={<RightButton kind={button} isFaint={Rex.getAllPortals().length === 0} />}
      />
      {banner ? <BannerMessage {...banner} /> : null}
      <HomeStrip kind={strip} />
      <PageList portals={Rex.getHomePortals()} globalConfigOverride={config} />
    </HomeFrame>
  )
}
