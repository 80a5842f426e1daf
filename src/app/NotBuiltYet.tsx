import {StyleSheet, View} from 'react-native'
import type {Navigation} from '#/core/routes'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {Text} from '#/ui/Text'

/** Stands in for every screen that hasn't been made. */
export function NotBuiltYet({navigation}: {navigation: Navigation}) {
  return (
    <View style={styles.screen}>
      <Text style={styles.text}>This screen isn't ready yet.</Text>
      {navigation.canGoBack() ? (
        <Button text="Go back" small color={Glob.get('vantiloColor')} onPress={navigation.goBack} />
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  screen: {flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: 'white'},
  text: {fontSize: 18, color: '#5D5D5C', marginBottom: 20},
})
