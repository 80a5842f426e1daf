import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {LinkListBlock} from '#/core/blocks'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {InputBox} from '#/ui/InputBox'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Touchable} from '#/ui/Touchable'
import {useLayoutShiftGuard} from '#/ui/useLayoutShiftGuard'
import {useBlockContext} from '../blockContext'
import type {EditorProps} from '../editing/editorProps'
import {TapToEdit} from '../editing/TapToEdit'
import {LinkListView} from './LinkListView'
import {LinkRow} from './LinkRow'

type Row = NonNullable<LinkListBlock['rows']>[number]

/** Edits the titles and URLs of a list of links. */
export const LinkListEditor = ({item, edit, state}: EditorProps<LinkListBlock>) =>
  state === 'open' ? (
    <OpenLinkList item={item} edit={edit} />
  ) : (
    <TapToEdit edit={edit} state={state} label="Link list">
      <LinkListView item={item} />
    </TapToEdit>
  )

function OpenLinkList({item, edit}: Omit<EditorProps<LinkListBlock>, 'state'>) {
  const {fillPlaceholders} = useBlockContext()
  const unlessRowsMoved = useLayoutShiftGuard(item.rows?.length ?? 0)
  const [addedIndex, setAddedIndex] = useState<number>()

  const setRow = (index: number, fields: Row) =>
    edit.change(({rows = []}) => ({rows: rows.map((row, n) => (n === index ? {...row, ...fields} : row))}))
  const rows = item.rows ?? []
  const doneButton = <Button text="✓ Done" small color={palette.textSecondary} onPress={edit.close} />
  return (
    <View>
      {rows.length > 1 ? doneButton : null}
      {rows.map(({title, navName, url}, index) => {
        // Older rows have a `navName` instead of a title.
        const shownTitle = title || navName
        const setURL = (newURL: string) => setRow(index, {url: newURL})
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: rows are identified by their index
          <View key={index}>
            <LinkRow title={fillPlaceholders(shownTitle)}>
              <Touchable
                accessibilityLabel={`Remove ${shownTitle || 'this link'}`}
                hitSlop={15}
                onPress={unlessRowsMoved(() => edit.change(previous => ({rows: previous.rows?.toSpliced(index, 1)})))}
              >
                <Icon set="FontAwesome" name="trash-o" size={24} color={Glob.get('dangerRed')} />
              </Touchable>
            </LinkRow>
            <View style={styles.fields}>
              <InputBox
                header="Title"
                autoFocus={index === addedIndex}
                value={shownTitle}
                onChangeText={text => setRow(index, {title: text})}
              />
              <InputBox
                header="Link"
                keyboardType="url"
                value={url}
                onChangeText={setURL}
                browseForLinkOptions={{show: true, onPickURL: setURL}}
              />
            </View>
          </View>
        )
      })}
      <Button
        text="Add a Link"
        icon="plus"
        small
        color={palette.textSecondary}
        style={styles.add}
        onPress={() => {
          setAddedIndex(rows.length)
          edit.change(previous => ({rows: [...(previous.rows ?? []), {title: '', url: ''}]}))
        }}
      />
      {doneButton}
    </View>
  )
}

const styles = StyleSheet.create({
  fields: {width: '88%', alignSelf: 'center', marginBottom: 30},
  add: {width: 0.8 * Glob.get('dimensions').width},
})
