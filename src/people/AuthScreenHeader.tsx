import {Image, type ImageSourcePropType, StyleSheet, View} from 'react-native'
import {Text} from '#/ui/Text'

export type AuthScreenHeaderProps = {title?: string; subtitle?: string; topImage?: ImageSourcePropType}

/** The title, subtitle and image of the screens for logging in and joining. */
export const AuthScreenHeader = ({
  title = 'Log in',
  subtitle = 'Welcome back again!',
  topImage,
}: AuthScreenHeaderProps) => (
  <View style={styles.header}>
    {topImage ? <Image source={topImage} alt="" resizeMode="contain" style={styles.image} /> : null}
    <Text role="heading" style={styles.title}>
      {title}
    </Text>
    <Text style={styles.subtitle}>{subtitle}</Text>
  </View>
)

/** The padding around the content of the screens for logging in and joining. */
export const authBody = {paddingTop: 20, paddingHorizontal: 20}

const styles = StyleSheet.create({
  header: {width: '100%', marginBottom: 20},
  image: {width: '70%', height: 60, marginBottom: 10},
  title: {fontSize: 24, fontWeight: '700'},
  subtitle: {fontSize: 15, marginTop: 4},
})
