import type {ReactNode} from 'react'
import {Image, type ImageSourcePropType, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'

type Props = {id?: string; source?: ImageSourcePropType; style?: StyleProp<ViewStyle>; children: ReactNode}

/** A picture that fills the place behind what stands on it. */
export const Backdrop = ({id, source, style, children}: Props) => (
  <View id={id} style={style}>
    {source ? <Image source={source} resizeMode="cover" style={styles.picture} /> : null}
    {children}
  </View>
)

const styles = StyleSheet.create({
  picture: {position: 'absolute', width: '100%', height: '100%'},
})
