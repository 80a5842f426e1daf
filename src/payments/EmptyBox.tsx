import type {ReactNode} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'

type Props = {text: string; size?: number; children?: ReactNode}

/** Shown instead of an empty list. */
export const EmptyBox = ({text, size = 18, children}: Props) => (
  <View style={styles.box}>
    <Image source={Glob.get('cardboardBoxOpen')} alt="" resizeMode="contain" style={styles.picture} />
    <Text style={[styles.text, {fontSize: size}]}>{text}</Text>
    {children}
  </View>
)

const side = 0.3 * Glob.get('dimensions').height

const styles = StyleSheet.create({
  box: {alignItems: 'center', marginTop: 40, gap: 16},
  picture: {width: side, height: side},
  text: {fontWeight: 'bold', textAlign: 'center', color: palette.cardTitle},
})
