import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {AddPortalsToHomeScreen} from '#/blocks/portals/AddPortalsToHomeScreen'
import {PageList} from '#/blocks/portals/PageList'
import {filterAllowedPortals} from '#/core/portals'
import type {Portal} from '#/core/records'
import {capitalize} from '#/core/text'
import {withArticle} from '#/core/withArticle'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {BackgroundImage} from '#/ui/BackgroundImage'
import {BottomSheetModal} from '#/ui/BottomSheetModal'
import {Button} from '#/ui/Button'
import {Dropdown} from '#/ui/Dropdown'
import {combineReads, useLive, useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import type {FrameProps} from '#/ui/ScreenFrame'
import {shadow} from '#/ui/Style'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {useAppPictureURL} from '#/ui/useAppPictureURL'
import {useWhen} from '#/ui/useWhen'

const namesOf = (portals: Portal[]) => portals.map(({navName}) => navName)

/** Reads all screens. Also stores them in `Rex`, where the sheet for adding screens finds them. */
async function readPortals() {
  const all = (await Database.getAllPortalMetadata()) ?? {}
  Rex.setAllPortals(Object.entries(all).map(([navName, metadata]) => ({...metadata, navName})))
  return all
}

/** The default home screen of one account type, arranged as its new members will see it. */
export function HomeOfAccountType({bar}: {bar: FrameProps}) {
  const stored = useLive(show => Database.subscribeToAccountTypes(show), [])
  const types = stored.value ?? {}
  const [selectedType, setSelectedType] = useState<string>()
  const type = selectedType && types[selectedType] ? selectedType : (Object.keys(types)[0] ?? '')
  const [isAdding, setIsAdding] = useState(false)
  const background = useAppPictureURL('background')

  const titleOf = (key: string) => (types[key]?.title || key).toLowerCase()
  const title = titleOf(type)
  const navNames = Object.values(types[type]?.defaultPortals ?? {})
  const allScreens = useRead(readPortals, [])
  const listed = navNames.flatMap(navName =>
    allScreens.value?.[navName] ? [{...allScreens.value[navName], navName}] : [],
  )
  const portals = filterAllowedPortals(listed, type)

  // Reads all screens again if the home screen contains an unknown one: a colleague may have created it meanwhile. The
  // names are joined to one text, since `useWhen` would treat every new array as a change.
  const missingScreens = allScreens.value ? navNames.filter(navName => !allScreens.value?.[navName]).join() : ''
  useWhen(missingScreens, () => void allScreens.refetchSilently())

  const arrange = (newPortals: Portal[], previousPortals: Portal[]) => {
    // Marks this step of the creator's tutorial as done.
    Database.addTask('editDefaultPortals', 'done').catch(() => {})
    // Also removes screens that this account type can't see, by adding them to the previous list, but not to the new
    // one. Feeds and chats that only subscribers see are kept: this preview hides them, but subscribers have them on
    // their home screen.
    const invisible = namesOf(listed.filter(portal => !portals.includes(portal) && !portal.restrictedToFeedSubscribers))
    void save(Database.setDefaultPortals(type, namesOf(newPortals), [...namesOf(previousPortals), ...invisible]))
  }

  const add = () => {
    setIsAdding(true)
    void allScreens.refetchSilently()
  }
  const sheet = (
    <BottomSheetModal
      fullStyle
      onClose={() => setIsAdding(false)}
      content={
        <AddPortalsToHomeScreen
          accountType={type}
          initialTitle="Add to this default home screen"
          initialSubtitle={`Touch any screen below to add it to the default ${title} home screen arrangement.`}
          initialActivePortals={portals}
          updateUserPortals={false}
          onPressAddPortal={arrange}
        />
      }
    />
  )
  if (stored.value && !type) {
    return (
      <ScreenContainer {...bar}>
        <Text style={styles.text}>This app has no account types yet. Add one first.</Text>
      </ScreenContainer>
    )
  }
  return (
    <ScreenContainer {...bar} wait={combineReads([stored, allScreens])} footer={isAdding ? sheet : null}>
      <Dropdown
        header="Select an account type to edit:"
        items={Object.keys(types).map(key => ({value: key, text: capitalize(titleOf(key))}))}
        value={type}
        onSelect={key => {
          Analytics.logEvent('touch_editDefaultPortals_switchAccountType', {type: key})
          setSelectedType(key)
          setIsAdding(false)
        }}
      />
      {Object.keys(allScreens.value ?? {}).length === 0 ? (
        <Text style={styles.text}>
          <Text style={styles.bold}>No screens have been created yet.</Text> Go back and create some portals before you
          can set the default arrangement for any new {title} who signs up.
        </Text>
      ) : (
        <>
          <Text style={styles.text}>
            When {withArticle(title)} joins your app, this is how their home screen will be arranged. You can add
            screens, remove screens, or hold & drag to rearrange screens.
          </Text>
          <View style={styles.place}>
            <BackgroundImage
              source={background == null ? background : {uri: background}}
              style={[styles.phone, {backgroundColor: Rex.getConfig()?.colors?.background}]}
            >
              <PageList
                // Remounts the tiles for each account type. Otherwise, tiles that both home screens contain would slide
                // to their new position.
                key={type}
                portals={portals}
                isEditing
                viewHeight={gridHeight}
                showBackgroundBlur={false}
                updateUserPortals={false}
                onOrderChanged={arrange}
              />
            </BackgroundImage>
          </View>
          <Button text="Add Screens" icon="plus" onPress={add} />
        </>
      )}
    </ScreenContainer>
  )
}

const {width, height} = Glob.get('dimensions')
const scale = 0.75
const gridHeight = 0.8 * height

const styles = StyleSheet.create({
  text: {fontSize: 16, lineHeight: 22, marginVertical: 12},
  bold: {fontWeight: 'bold'},
  // The preview is scaled down, but its layout would still take the full height.
  place: {height: scale * gridHeight + 40, marginTop: 20, alignItems: 'center'},
  phone: {
    width,
    height: gridHeight,
    marginTop: (-(1 - scale) / 2) * gridHeight,
    borderRadius: 40,
    overflow: 'hidden',
    transform: [{scale}],
    ...shadow(0.3, 20),
  },
})
