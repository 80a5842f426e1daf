/*
 * Tells users that games aren't supported and offers two ways on: exploring the published apps, or
 * opening one of the recommended tools. The screen keeps no state. Each tool is a button whose
 * address is looked up by name in the build's `gameTools`.
 */
import {StyleSheet} from 'react-native'
import {iconIDs} from '#/core/icons'
import type {ScreenProps} from '#/core/routes'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {build} from '#build/build'

const primaryColor = Glob.get('primaryColor')

/** Refers people who want to make a game to other platforms. */
export function VantiloCreateTypeGame({navigation}: ScreenProps<'vantiloCreateTypeGame'>) {
  // JSX folds the line breaks of the source into spaces, so the blank lines within the paragraphs
  // have to be written as '\n' strings. The button pushes its screen, which leaves this one
  // underneath to come back to.
  return (
    <ScreenContainer isVantilo title="Create a Game" buttonColor="white" style={styles.body}>
      <Text role="heading" style={[Style.get('headerText'), {color: primaryColor}]}>
        Vantilo doesn't yet support making games.
      </Text>
      <Text style={Style.get('subheaderText')}>
        The Vantilo app-building platform is designed specifically for businesses, organizations, communities, and other
        similar projects.{'\n\n'}To see what types of apps people create on Vantilo, feel free to explore all published
        spots:
      </Text>
      <Button text="Explore & Join" color={primaryColor} onPress={() => navigation.push('vantiloJoin')} />
      <Text style={Style.get('subheaderText')}>
        {'\n'}Or, if you know you want to make a game, here are a few of our favorite game-making platforms that we
        recommend trying instead:
      </Text>

      <Heading text="Easy-to-Use" />
      <Text style={Style.get('subheaderText')}>Great platforms for 2D mobile games</Text>
      <Tool name="GameSalad" />
      <Tool name="GameMaker" />
      <Tool name="Stencyl" />

      <Heading text="Advanced" />
      <Text style={Style.get('subheaderText')}>Best platforms for more advanced, 3D games</Text>
      <Tool name="Unity" />
      <Tool name="Unreal Engine" />
    </ScreenContainer>
  )
}

/**
 * Level 2 tells screen readers that these headings divide the content below the main heading.
 */
const Heading = ({text}: {text: string}) => (
  <Text role="heading" aria-level={2} style={styles.heading}>
    {text}
  </Text>
)

/**
 * The name is both the label and the key into `build.gameTools`. Its type rejects a tool that the
 * build has no entry for, so renaming a button also means renaming that key.
 */
const Tool = ({name}: {name: keyof typeof build.gameTools}) => (
  <Button
    outline
    text={name}
    icon={iconIDs['external-link']}
    color={primaryColor}
    options={{alignLeft: true}}
    style={styles.tool}
    onPress={() => Util.openURL(build.gameTools[name])}
  />
)

/**
 * The gap separates all direct children of the screen, and the headings add their own margin to
 * set the groups apart. The tools drop their horizontal margin to fill the whole row.
 */
const styles = StyleSheet.create({
  body: {gap: 6},
  heading: {marginTop: 30, fontSize: 32, color: primaryColor},
  tool: {width: '100%', maxWidth: '100%', marginHorizontal: 0},
})
