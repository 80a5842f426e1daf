import {StyleSheet} from 'react-native'
import {Button} from '#/ui/Button'
import {useTextBackdrop, useTextColorStyle} from '#/ui/background'
import {SearchBar} from '#/ui/SearchBar'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import type {homeStripKind} from './homeStripKind'
import {TutorialBanner} from './TutorialBanner'

type Props = {
  kind: ReturnType<typeof homeStripKind>
  onPressAdd?: () => void
  onPressTutorial?: () => void
  onCloseTutorial?: () => void
  onSearch?: (text: string) => void
}

/** The element between the bar and the tiles. `homeStripKind` selects it. */
export function HomeStrip({kind, onPressAdd, onPressTutorial, onCloseTutorial, onSearch}: Props) {
  const contrastStyle = useTextColorStyle()
  const backdrop = useTextBackdrop()
  const fill = contrastStyle.color === 'white' ? 'rgba(255, 255, 255, 0.2)' : 'rgba(0, 0, 0, 0.05)'
  switch (kind) {
    case 'customize':
      return (
        <>
          <Button
            text="Add to Your Home Screen"
            icon="plus"
            style={{backgroundColor: backdrop?.backgroundColor ?? fill}}
            textStyle={[contrastStyle, styles.add]}
            onPress={onPressAdd}
          />
          <Text style={[Style.get('headerText'), styles.hint, contrastStyle, backdrop]}>Hold & drag to reorder</Text>
        </>
      )
    case 'tutorial':
      return <TutorialBanner onPress={onPressTutorial} onClose={onCloseTutorial} />
    case 'search':
      return <SearchBar placeholder="Search" onChangeText={onSearch} />
    default:
      return null
  }
}

const styles = StyleSheet.create({
  add: {fontSize: 18},
  hint: {marginVertical: 3, textAlign: 'center'},
})
