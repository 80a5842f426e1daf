import {useEffect, useState} from 'react'
import {ActivityIndicator, ScrollView, StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {Database} from '#/services/Database'
import {NavBar} from '#/ui/NavBar'
import {Text} from '#/ui/Text'

type Content = {backgroundColor?: string; content?: {type?: string; text?: string}[]}

/** A screen of content blocks; only their texts so far. */
export function Dynamic({navigation, route}: ScreenProps<'dynamic'>) {
  const {navName = '', txtName} = route?.params ?? {}
  const [content, setContent] = useState<Content | null>()

  useEffect(() => {
    Database.getPortalContentNew<Content>(navName).then(setContent)
  }, [navName])

  return (
    <View style={[styles.screen, {backgroundColor: content?.backgroundColor}]}>
      <NavBar navigation={navigation} text={txtName} />
      <ScrollView contentContainerStyle={styles.content}>
        {content === undefined ? <ActivityIndicator size="large" /> : null}
        {content === null ? <Text style={styles.text}>This screen has been removed.</Text> : null}
        {content?.content?.map(({text}, n) =>
          text ? (
            // biome-ignore lint/suspicious/noArrayIndexKey: blocks have no key of their own, and they don't move here
            <Text key={n} style={styles.text}>
              {text}
            </Text>
          ) : null,
        )}
      </ScrollView>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: 'white'},
  content: {padding: 20},
  text: {fontSize: 17, lineHeight: 24, marginBottom: 14},
})
