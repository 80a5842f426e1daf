import {memo, useDeferredValue} from 'react'
import {StyleSheet, View} from 'react-native'
import {MiniScreen} from '#/blocks/MiniScreen'
import type {GlobalConfig} from '#/core/records'
import {Glob} from '#/services/Glob'
import {FieldHeading} from '#/ui/FieldHeading'
import {shadow} from '#/ui/Style'

type Props = {config: GlobalConfig}

/**
 * A preview of the home screen with the unsaved settings. It renders later than the text fields, so that typing stays
 * fast.
 */
export const HomeInMiniature = ({config}: Props) => <Miniature config={useDeferredValue(config)} />

const Miniature = memo(({config}: Props) => (
  <View style={styles.card}>
    <FieldHeading text="Preview" />
    <View style={styles.place}>
      <View style={styles.phone}>
        <MiniScreen portalType="root" navName="root" contentTitle="Test Title" globalConfigOverride={config} />
      </View>
    </View>
  </View>
))

const {width, height} = Glob.get('dimensions')
const scale = 0.6

const styles = StyleSheet.create({
  card: {marginTop: 30, padding: 16, borderRadius: 20, backgroundColor: 'white', ...shadow(0.2, 10)},
  // The preview is scaled down, but its layout would still take the full height.
  place: {height: scale * height, marginTop: 12, alignItems: 'center'},
  phone: {
    width,
    height,
    borderWidth: 2,
    borderColor: '#CCC',
    overflow: 'hidden',
    pointerEvents: 'none',
    transform: [{scale}],
    transformOrigin: 'top',
  },
})
