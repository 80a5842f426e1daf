import {useEffect, useEffectEvent, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {MiniScreen} from '#/blocks/MiniScreen'
import {Glob} from '#/services/Glob'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {shadow} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import type {Draft} from '../draft'
import {TileStatic} from './TileStatic'

type PreviewProps = {
  draft: Draft
  /** The preview restarts when this number changes. */
  version: number
}

type Props = PreviewProps & {isShown: boolean; onToggle: () => void}

/** A preview of the screen and its tile. */
export function PreviewPane({isShown, onToggle, ...preview}: Props) {
  // `imgName` is the older name of the field `icon`.
  const {txtName, icon, imgName, iconURL} = preview.draft.metadata
  return (
    <View style={[styles.pane, {flex: isShown ? 4 : 0.6}]}>
      {isShown ? (
        <>
          <View style={styles.tile}>
            <View style={styles.scaled}>
              <TileStatic icon={icon || imgName} iconURL={iconURL} text={txtName} />
            </View>
            <View style={styles.arrow}>
              <Icon set="MaterialCommunityIcons" name="subdirectory-arrow-right" size={70} color="#CCC" />
            </View>
          </View>
          <View style={styles.place}>
            <View style={styles.screen}>
              <Preview {...preview} />
            </View>
          </View>
        </>
      ) : null}
      <Touchable
        style={styles.toggle}
        accessibilityLabel={isShown ? 'Hide Preview' : 'Show Preview'}
        hitSlop={8}
        onPress={onToggle}
      >
        {isShown ? null : <Text style={styles.toggleText}>Show Preview</Text>}
        <Icon set="MaterialIcons" name={isShown ? 'expand-less' : 'expand-more'} size={24} color="black" />
      </Touchable>
    </View>
  )
}

function Preview({draft, version}: PreviewProps) {
  const [previewed, setPreviewed] = useState({draft, version})
  // Debounced, so that the preview doesn't restart with every letter.
  const update = useEffectEvent(() => setPreviewed({draft, version}))
  const isOutdated = previewed.version !== version
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new version restarts the timer.
  useEffect(() => {
    if (!isOutdated) return
    const timer = setTimeout(() => update(), 400)
    return () => clearTimeout(timer)
  }, [isOutdated, version])

  const {navName, metadata, content} = previewed.draft
  return (
    <MiniScreen
      key={previewed.version}
      portalType={metadata.portalType}
      navName={navName}
      contentTitle={content.title || metadata.txtName}
      portalContent={content}
    />
  )
}

const {width, height} = Glob.get('dimensions')
// The preview is as wide as the window's shorter side, but drawn at half the size.
const scale = 0.5
const screenHeight = 0.6 * height

const styles = StyleSheet.create({
  pane: {zIndex: 1, backgroundColor: 'white', ...shadow(0.3, 15), elevation: 7},
  tile: {position: 'absolute', top: 0, left: 0, width: '33.3%', alignItems: 'center'},
  scaled: {transform: [{scale: 0.9}]},
  arrow: {alignSelf: 'flex-start', marginLeft: 40},
  place: {
    position: 'absolute',
    top: 0,
    right: 0,
    width: '50%',
    height: '100%',
    alignItems: 'center',
    justifyContent: 'center',
  },
  screen: {
    width,
    height: screenHeight,
    // Scaling doesn't change the layout, so this removes the height that the smaller preview doesn't need.
    marginVertical: (-(1 - scale) / 2) * screenHeight,
    borderWidth: 2,
    borderColor: '#CCC',
    backgroundColor: 'white',
    overflow: 'hidden',
    elevation: 7,
    transform: [{scale}],
  },
  toggle: {
    position: 'absolute',
    bottom: 0,
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    opacity: 0.8,
  },
  toggleText: {fontSize: 18, color: palette.textMuted},
})
