import {StyleSheet} from 'react-native'
import {type TextBlock, TextView} from '#/blocks/TextView'
import type {ScreenProps} from '#/core/routes'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'

type Content = {backgroundColor?: string; content?: TextBlock[]}

/** A screen of content blocks; only their texts so far. */
export function Dynamic({navigation, route}: ScreenProps<'dynamic'>) {
  const {navName = '', txtName} = route?.params ?? {}
  const screen = useRead(() => Database.getPortalContentNew<Content>(navName), [navName])
  const member = useRead(Database.fetchAllUserData, [])
  const {backgroundColor, content = []} = screen.value ?? {}

  return (
    <ScreenContainer
      navigation={navigation}
      title={txtName}
      wait={[screen, member]}
      outerStyle={{backgroundColor}}
      style={styles.body}
    >
      {screen.value === null ? <Text style={styles.removed}>This screen has been removed.</Text> : null}
      {content.map((block, place) =>
        block.text ? (
          // biome-ignore lint/suspicious/noArrayIndexKey: blocks have no key of their own, and they don't move here
          <TextView key={place} item={block} backgroundColor={backgroundColor} user={member.value} />
        ) : null,
      )}
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  body: {gap: 14},
  removed: {fontSize: 17, textAlign: 'center'},
})
