import {Image, type ImageSourcePropType, StyleSheet, View} from 'react-native'
import {headingColorOnWhite} from '#/ui/appColors'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'

type Props = {
  image?: ImageSourcePropType
  name?: string
  subtitle?: string
  email?: string
  bottomText?: string
  color?: string
}

/** A ski pass, shown as a card. */
export const DigitalID = ({image, name, subtitle, email, bottomText, color}: Props) => (
  <View style={Style.get('card')}>
    <View style={styles.row}>
      {image ? <Image source={image} alt="" resizeMode="contain" style={styles.picture} /> : null}
      <View style={styles.words}>
        <Text style={[styles.name, {color: headingColorOnWhite()}]}>{name}</Text>
        <Text style={[styles.subtitle, {color: asTextOnWhite(color)}]}>{subtitle}</Text>
        <Text style={{color: asTextOnWhite(color)}}>{email}</Text>
      </View>
    </View>
    <Text style={styles.below}>{bottomText}</Text>
  </View>
)

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', gap: 16},
  picture: {width: 80, height: 80},
  words: {flex: 1},
  name: {fontSize: 24, fontWeight: 'bold'},
  subtitle: {fontSize: 14, fontWeight: 'bold', marginVertical: 2},
  below: {marginTop: 14, fontSize: 12, textAlign: 'center', color: palette.textMuted},
})
