import {StyleSheet, View} from 'react-native'
import {useTextColorStyle} from '#/ui/background'
import {Text} from '#/ui/Text'

type Props = {
  /** The home screen has tiles, but the search has found none. */
  isSearch: boolean
  isAppEmpty: boolean
  mayCreate: boolean
  mayCustomize: boolean
}

/** Title and hint shown if there are no tiles. */
function textsFor({isSearch, isAppEmpty, mayCreate, mayCustomize}: Props) {
  if (isSearch) return ['No portals found 😕', "Maybe the portal you're looking for has a different name?"]
  if (mayCreate && isAppEmpty)
    return ['Welcome! Your app is empty.', 'Press the button below to make your first screen.']
  if (!mayCustomize) return ['Your home screen is empty.']
  if (!mayCreate) {
    return ['Your home screen is empty.', 'Press the plus button to add some portals to your home screen!']
  }
  return [
    'Your personal home screen is empty.',
    'Press the plus button to add some portals to your home screen! Or press the New Screen button to create a new one for everyone.',
  ]
}

export function EmptyHome(props: Props) {
  const [title, hint] = textsFor(props)
  const textStyle = useTextColorStyle()
  return (
    <View style={styles.block}>
      <Text style={[styles.title, textStyle]}>{title}</Text>
      {hint ? <Text style={[styles.hint, textStyle]}>{hint}</Text> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  block: {marginTop: 50, marginHorizontal: 30, alignItems: 'center'},
  title: {fontSize: 18, fontWeight: 'bold', textAlign: 'center'},
  hint: {fontSize: 12, textAlign: 'center'},
})
