/*
 * Offers help below the directory to users who can't find their school. The slug of the build
 * decides what they get: a button that opens a request form in the web screen, for one build also
 * a button for a video, or else the support address as text.
 */
import {StyleSheet, View} from 'react-native'
import {useBottomInset} from '#/device/insets'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {Text} from '#/ui/Text'
import {useNavigation} from '#/ui/useNavigation'
import {build} from '#build/build'

/**
 * The request forms by build. A build without an entry here shows the support address instead.
 */
const forms: {[slug: string]: string} = {
  lindenleaf: Glob.get('formRequestLindenleafApp'),
  rirurivi12: Glob.get('formRequestK12App'),
}

/** Options for users whose school isn't in the directory. */
export function MissingSchool() {
  const navigation = useNavigation()
  // For `davevarazarer`, this is undefined, so campus visitors see the support address.
  const form = forms[build.slug]
  // Named like the style property, so that it can be put into the style of the block directly. It
  // adds the bottom inset below the block.
  const marginBottom = useBottomInset()
  return (
    <View style={[styles.block, {marginBottom}]}>
      <Text style={styles.text}>Don't see your school yet?</Text>
      {form ? (
        <View style={styles.buttons}>
          <FormButton
            text="Add a New School"
            color={Glob.get('vantiloYellow')}
            onPress={() => navigation.push('webNav', {title: 'Add Your School', url: form})}
          />
          {build.slug === 'lindenleaf' ? (
            <FormButton
              text="Learn More"
              color="#fff8c2"
              onPress={() =>
                navigation.push('webNav', {title: 'Vantilo School Apps', url: build.lindenleafExplainerVideoURL})
              }
            />
          ) : null}
        </View>
      ) : (
        <Text style={styles.text}>Just ask! {build.supportEmail}</Text>
      )}
    </View>
  )
}

/**
 * Gives the buttons a common look, so callers choose only text, color and action.
 */
const FormButton = (props: {text: string; color: string; onPress: () => void}) => (
  <Button {...props} small flexibleWidth style={styles.button} textStyle={styles.buttonText} />
)

const styles = StyleSheet.create({
  block: {width: '90%', height: 120, alignSelf: 'center', justifyContent: 'center'},
  text: {fontSize: 16, color: 'white', textAlign: 'center'},
  buttons: {flexDirection: 'row', justifyContent: 'center'},
  button: {maxWidth: 180, marginBottom: 20},
  buttonText: {fontWeight: 'bold', color: Glob.get('primaryColor')},
})
