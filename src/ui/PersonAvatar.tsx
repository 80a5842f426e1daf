import {useState} from 'react'
import {Image, type ImageStyle, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import type {Child} from '#/core/partnerRecords'
import {Rex} from '#/services/Rex'
import {palette} from './palette'
import {blackOrWhiteOn} from './readable'
import {Text} from './Text'

type Person = Pick<Child, 'first_name' | 'last_name' | 'profile_photo'>
type Props = {
  person: Person
  size: number
  fontSize?: number
  /** Background behind the initials. By default the app's own colour. */
  color?: string
  style?: StyleProp<ViewStyle & ImageStyle>
}

/** The photo of a child or another person at the connected school, or the initials. */
export function PersonAvatar({person, size, fontSize = 0.35 * size, color, style}: Props) {
  const {first_name = '', last_name = '', profile_photo} = person
  const [brokenPhoto, setBrokenPhoto] = useState<string>()
  const circle = {width: size, height: size, borderRadius: size / 2}
  // The school service may also return a text that is no URL.
  if (profile_photo?.includes('http') && profile_photo !== brokenPhoto) {
    return (
      <Image
        source={{uri: profile_photo}}
        alt=""
        style={[styles.photo, circle, style]}
        onError={() => setBrokenPhoto(profile_photo)}
      />
    )
  }
  const backgroundColor = color ?? Rex.getConfig()?.colors?.background ?? palette.textPrimary
  return (
    <View style={[styles.disc, circle, {backgroundColor}, style]}>
      <Text style={[styles.initials, {fontSize, color: blackOrWhiteOn(backgroundColor)}]}>
        {[first_name, last_name].map(name => Array.from(name)[0] ?? ' ')}
      </Text>
    </View>
  )
}

const border = {borderWidth: 1.4, borderColor: 'white'}
const styles = StyleSheet.create({
  photo: {...border, backgroundColor: '#f0f0f0'},
  disc: {...border, alignItems: 'center', justifyContent: 'center'},
  initials: {fontWeight: 'bold'},
})
