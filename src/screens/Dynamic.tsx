import {useEffect, useState} from 'react'
import {ActivityIndicator, ScrollView, StyleSheet, View} from 'react-native'
import {type TextBlock, TextView} from '#/blocks/TextView'
import type {ScreenProps} from '#/core/routes'
import {tryAgain} from '#/core/tryAgain'
import {Database} from '#/services/Database'
import {NavBar} from '#/ui/NavBar'
import {Text} from '#/ui/Text'

type Content = {backgroundColor?: string; content?: TextBlock[]}

const read = (navName: string) =>
  Promise.all([Database.getPortalContentNew<Content>(navName), Database.fetchAllUserData()])

/** A screen of content blocks; only their texts so far. */
export function Dynamic({navigation, route}: ScreenProps<'dynamic'>) {
  const {navName = '', txtName} = route?.params ?? {}
  const [[content, member], setFound] = useState<Partial<Awaited<ReturnType<typeof read>>>>([])

  useEffect(() => void tryAgain(() => read(navName)).then(setFound), [navName])

  const {backgroundColor, content: blocks = []} = content ?? {}
  return (
    <View style={[styles.screen, {backgroundColor}]}>
      <NavBar navigation={navigation} text={txtName} />
      <ScrollView contentContainerStyle={styles.content}>
        {content === undefined ? <ActivityIndicator size="large" /> : null}
        {content === null ? <Text style={styles.removed}>This screen has been removed.</Text> : null}
        {blocks.map((block, place) =>
          block.text ? (
            // biome-ignore lint/suspicious/noArrayIndexKey: blocks have no key of their own, and they don't move here
            <TextView key={place} item={block} backgroundColor={backgroundColor} user={member} />
          ) : null,
        )}
      </ScrollView>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: 'white'},
  content: {padding: 20, gap: 14},
  removed: {fontSize: 17, textAlign: 'center'},
})
