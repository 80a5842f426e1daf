import {type ReactNode, use, useMemo} from 'react'
import {StyleSheet, View} from 'react-native'
import {BackgroundContext} from '#/ui/background'
import {shadow} from '#/ui/Style'
import {BlockContext} from '../blockContext'

/** Highlights the block that is being edited: a white card, whatever colour the screen has. */
export function EditorCard({isOpen, children}: {isOpen: boolean; children: ReactNode}) {
  const [background, context] = [use(BackgroundContext), use(BlockContext)]
  const cardContext = useMemo(() => ({...context, backgroundColor: 'white'}), [context])
  return (
    // Renders the same elements whether open or closed: remounting would take the focus from the field.
    <BackgroundContext value={isOpen ? 'white' : background}>
      <BlockContext value={isOpen ? cardContext : context}>
        <View style={isOpen ? styles.card : styles.closed}>{children}</View>
      </BlockContext>
    </BackgroundContext>
  )
}

const styles = StyleSheet.create({
  closed: {width: '100%'},
  card: {
    width: '97%',
    alignSelf: 'center',
    marginVertical: 10,
    paddingVertical: 10,
    borderRadius: 10,
    backgroundColor: 'white',
    ...shadow(0.3, 20),
  },
})
