import type {ReactNode} from 'react'
import {Image, type ImageSourcePropType, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'

type Props = {source?: ImageSourcePropType; style?: StyleProp<ViewStyle>; children: ReactNode}

/** A picture that fills the place behind what stands on it. */
export const Backdrop = ({source, style, children}: Props) => (
  <View style={style}>
    {source ? <Image source={source} resizeMode="cover" style={styles.picture} /> : null}
    {children}
  </View>
)

const styles = StyleSheet.create({
  picture: {position: 'absolute', width: '100%', height: '100%'},
})
