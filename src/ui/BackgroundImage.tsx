import type {ReactNode} from 'react'
import {Image, type ImageSourcePropType, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {BackgroundContext} from './background'

type Props = {id?: string; source?: ImageSourcePropType | null; style?: StyleProp<ViewStyle>; children: ReactNode}

/** A view with an image behind its content. `source` is undefined while the image loads, and null if there is none. */
export const BackgroundImage = ({id, source, style, children}: Props) => (
  <View id={id} style={style}>
    {source ? <Image source={source} resizeMode="cover" style={styles.picture} /> : null}
    {/* The context's value is undefined on an image, null while an image may be loading, and otherwise the colour. */}
    <BackgroundContext value={source ? undefined : source === null ? StyleSheet.flatten(style)?.backgroundColor : null}>
      {children}
    </BackgroundContext>
  </View>
)

const styles = StyleSheet.create({
  picture: {position: 'absolute', top: 0, left: 0, width: '100%', height: '100%'},
})
