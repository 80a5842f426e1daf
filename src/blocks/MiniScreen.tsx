import {use} from 'react'
import {StyleSheet, View} from 'react-native'
import {Inert} from '#/device/Inert'
import {headingColorOnWhite} from '#/ui/appColors'
import {IsPreviewContext, type PreviewedScreen, ScreenPreviewsContext} from '#/ui/previews'
import {Text} from '#/ui/Text'
import {ScrollingBodyContext} from '#/ui/useWarnIfInScrollingBody'
import {build} from '#build/build'

/** A live preview of one screen. It doesn't react to taps. */
export function MiniScreen(props: PreviewedScreen) {
  const {portalType = '', navName} = props
  const previews = use(ScreenPreviewsContext)
  // The COVID-19 form is a built-in screen without a type of its own, so it is recognized by its name.
  const Screen = previews[portalType] ?? (navName === 'covid19form' && portalType !== 'form' && previews[navName])
  // `ScrollingBodyContext` is false, even if the preview is inside a scrolling body. Otherwise, developers would get
  // warnings about floating elements of the previewed screen. These don't scroll away, since it has a frame of its own.
  return (
    <IsPreviewContext value>
      <Inert isInert fills>
        <ScrollingBodyContext value={false}>
          {Screen ? <Screen {...props} /> : portalType === 'form' ? <CustomForm /> : <CustomScreen />}
        </ScrollingBodyContext>
      </Inert>
    </IsPreviewContext>
  )
}

const CustomForm = () => <Placeholder title="✨ Custom Form ✨" text="This is a custom form we built for you." />

const CustomScreen = () => (
  <Placeholder
    title="✨ Custom Screen ✨"
    text={[
      'This is a custom screen we built for you.',
      'If you would like this content updated, we would be happy to help!',
      'Please reach out to a member of the Vantilo team for assistance.',
      `If you're not sure who to contact, you can always reach us at ${build.supportEmail}.`,
    ].join('\n\n')}
  />
)

const Placeholder = ({title, text}: {title: string; text: string}) => (
  <View style={styles.placeholder}>
    <Text style={[styles.title, {color: headingColorOnWhite()}]}>{title}</Text>
    <Text style={styles.text}>{text}</Text>
  </View>
)

const styles = StyleSheet.create({
  placeholder: {flex: 1, justifyContent: 'center', alignItems: 'center', padding: 20, backgroundColor: 'white'},
  title: {fontSize: 32, textAlign: 'center', marginBottom: 20},
  text: {fontSize: 20, textAlign: 'center'},
})
