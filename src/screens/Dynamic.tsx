import {useMemo} from 'react'
import {StyleSheet} from 'react-native'
import {BlockView} from '#/blocks/BlockView'
import {Shop} from '#/blocks/product/Shop'
import {ReadingContext} from '#/blocks/reading'
import type {StoredBlock} from '#/core/blocks'
import type {ScreenProps} from '#/core/routes'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'

type Content = {backgroundColor?: string; content?: StoredBlock[]}

/** A screen of content blocks; only texts, buttons and lines so far. */
export function Dynamic({navigation, route}: ScreenProps<'dynamic'>) {
  const {navName = '', txtName} = route?.params ?? {}
  const screen = useRead(() => Database.getPortalContentNew<Content>(navName), [navName])
  const member = useRead(() => Database.fetchAllUserData(true), [])
  const {backgroundColor = 'white', content = []} = screen.value ?? {}
  const reading = useMemo(
    () => ({navigation, user: member.value, backgroundColor}),
    [navigation, member.value, backgroundColor],
  )

  return (
    <Shop>
      <ScreenContainer
        navigation={navigation}
        title={txtName}
        wait={[screen, member]}
        outerStyle={{backgroundColor}}
        style={styles.body}
      >
        {screen.value === null ? <Text style={styles.removed}>This screen has been removed.</Text> : null}
        <ReadingContext value={reading}>
          {content.map((block, place) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: blocks have no key of their own, and they don't move here
            <BlockView key={place} item={block} />
          ))}
        </ReadingContext>
      </ScreenContainer>
    </Shop>
  )
}

const styles = StyleSheet.create({
  body: {paddingHorizontal: 0},
  removed: {fontSize: 17, textAlign: 'center'},
})
