/*
 * Draws a folding card whose panel opens the web version in the browser. Folding and opening are
 * both logged, under event names built from `screen` and `toggle`. The link leads to the general
 * web address, not to a page about the card's subject.
 */
import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {FoldingCard} from '#/ui/FoldingCard'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {blackOrWhiteOn} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'

type Props = {
  title: string
  icon: ReactNode
  text: string
  /** Parts of the analytics events: the screen that contains this card, and the event for expanding it. */
  screen: string
  toggle: string
}

/** Links to something that only the web version shows. */
export function WebVersionLink({title, icon, text, screen, toggle}: Props) {
  // With `screen` "openInvoices", opening the link logs `touch_openInvoices_openWebVersion`.
  // Renaming a screen's prop value therefore renames its events.
  const log = (action: string, details?: object) => Analytics.logEvent(`touch_${screen}_${action}`, details)
  const open = () => {
    log('openWebVersion')
    Util.openURL(Util.webURL())
  }
  // `expanded` is logged as a detail, so unfolding and folding share one event name.
  return (
    <FoldingCard title={title} icon={icon} onToggle={expanded => log(toggle, {expanded})}>
      <Touchable accessibilityRole="link" style={styles.panel} onPress={open}>
        <Icon set="MaterialIcons" name="computer" size={32} color={palette.cardText} />
        <Text style={styles.title}>View on Web</Text>
        <Text style={styles.text}>{text}</Text>
        <View style={styles.pill}>
          <Text style={styles.pillText}>Open on web</Text>
          <Icon set="MaterialIcons" name="open-in-new" size={16} color={textColor} />
        </View>
      </Touchable>
    </FoldingCard>
  )
}

/**
 * Read once, when the module loads, so a later change of the value has no effect here. The order
 * matters: `textColor` is derived from it, and `styles` needs both.
 */
const color = Glob.get('vantiloColor')
const textColor = blackOrWhiteOn(color)

const styles = StyleSheet.create({
  panel: {alignItems: 'center', gap: 8, padding: 16, borderRadius: 12, backgroundColor: palette.paleBackground},
  title: {fontSize: 16, fontWeight: 'bold', color: palette.cardTitle},
  text: {fontSize: 14, lineHeight: 20, textAlign: 'center', color: palette.cardText},
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    marginTop: 4,
    paddingVertical: 8,
    paddingHorizontal: 14,
    borderRadius: 20,
    backgroundColor: color,
  },
  pillText: {fontSize: 14, fontWeight: '600', color: textColor},
})
