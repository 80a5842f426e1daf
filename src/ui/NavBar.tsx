import {use, useEffect} from 'react'
import {registerScreenTitle} from '#/core/screenTitles'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {barColorOf, barTextColor} from './barTextColor'
import {HomeBar, type HomeBarProps} from './HomeBar'
import {NewMessageBanner} from './NewMessageBanner'
import {IsPreviewContext} from './previews'
import {ScreenBar, type ScreenBarProps} from './ScreenBar'
import {ShareBar, type ShareBarProps, WebPageBar, type WebPageBarProps} from './WebPageBar'

type Props = {
  /**
   * - "root": the home screen
   * - "rootCustomize": the home screen while its tiles are being rearranged
   * - "webNav": a web page
   * - "share": other content that can be shared, such as an event
   * - Without a type, the bar has a back button and the title.
   */
  screenType?: 'root' | 'rootCustomize' | 'webNav' | 'share'
  text?: string
  backgroundColor?: string
  buttonColor?: string
  /** On the home screen this opens the side menu. Elsewhere it runs before going back. */
  onPressBackButton?: () => void
} & ScreenBarProps &
  HomeBarProps &
  ShareBarProps &
  WebPageBarProps

/** The bar at the top of nearly every screen, with the banner for new messages. */
export function NavBar({screenType, text = '', backgroundColor, buttonColor, ...rest}: Props) {
  // `isVantilo` marks screens of the platform itself. They don't have the colour of the app that is open.
  const barColor = rest.isVantilo ? Glob.get('primaryColor') : (backgroundColor ?? barColorOf(Rex.getConfig()))
  const isPreview = use(IsPreviewContext)
  // When changes were pending for minutes, the app asks whether to save them. It names their screens by these titles.
  useEffect(() => (isPreview || !text ? undefined : registerScreenTitle(text)), [isPreview, text])
  const look = {text, barColor, color: barTextColor(barColor, buttonColor)}

  const bar = () => {
    switch (screenType) {
      case 'root':
      case 'rootCustomize':
        return <HomeBar {...rest} {...look} customizing={screenType === 'rootCustomize'} />
      case 'webNav':
        return <WebPageBar {...rest} {...look} />
      case 'share':
        return <ShareBar {...rest} {...look} />
      default:
        return <ScreenBar {...rest} {...look} />
    }
  }
  return (
    <>
      {bar()}
      {isPreview ? null : <NewMessageBanner color={barColor} />}
    </>
  )
}
