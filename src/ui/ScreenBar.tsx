import type {ReactNode} from 'react'
import {StyleSheet} from 'react-native'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {build} from '#build/build'
import {BackButton} from './BackButton'
import {Bar, type BarLook, BarSlot} from './Bar'
import {BarTitle} from './BarTitle'
import {type Help, HelpButton} from './HelpButton'
import {Picture} from './Picture'

export type ScreenBarProps = {
  onPressBackButton?: () => void
  /** "down" makes the back button's arrow point down, for a screen that slid up from below. */
  type?: string
  cannotNavigateBack?: boolean
  /** Replaces the back button. */
  LeftButton?: ReactNode
  RightButton?: ReactNode
  /** Replaces the right button by a help button with this explanation. */
  help?: Help
  LeftButtonSecondary?: ReactNode
  RightButtonSecondary?: ReactNode
  /**
   * For screens of the platform itself. Instead of the title, the bar shows:
   * - in the build of a single organisation: the name of the build
   * - in an edition: the name of the edition
   * - otherwise: the product's logo
   */
  isVantilo?: boolean
}

export function ScreenBar({text, color, barColor, ...props}: ScreenBarProps & BarLook) {
  const {LeftButton, RightButton, help, LeftButtonSecondary, RightButtonSecondary, isVantilo} = props
  const hasSecondary = Boolean(LeftButtonSecondary || RightButtonSecondary)
  const back = props.cannotNavigateBack ? null : (
    <BackButton type={props.type} onPress={props.onPressBackButton} color={color} />
  )
  return (
    <Bar barColor={barColor}>
      <BarSlot>{LeftButton ?? back}</BarSlot>
      {hasSecondary ? <BarSlot>{LeftButtonSecondary}</BarSlot> : null}
      {isVantilo ? <ProductTitle /> : <BarTitle text={text} color={color} slotsBeside={hasSecondary ? 4 : 2} />}
      {hasSecondary ? <BarSlot>{RightButtonSecondary}</BarSlot> : null}
      <BarSlot>{help ? <HelpButton help={help} color={color} /> : RightButton}</BarSlot>
    </Bar>
  )
}

function ProductTitle() {
  const name = Util.appIsStandalone() ? build.name : Rex.getMetaApp()?.name
  if (name) return <BarTitle text={name} color="white" />
  return <Picture source={Glob.get('vantiloLogoImage')} alt="Vantilo" resizeMode="contain" style={styles.logo} />
}

const styles = StyleSheet.create({
  // `flexBasis: 0`, since a browser would otherwise give the image the whole bar.
  logo: {flexGrow: 3, flexBasis: 0, height: '80%'},
})
