import {useMemo, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {AccordionBlock, StoredBlock, TextBlock} from '#/core/blocks'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {HelpText} from '#/ui/HelpText'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {SectionHeading} from '#/ui/SectionHeading'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useLayoutShiftGuard} from '#/ui/useLayoutShiftGuard'
import {build} from '#build/build'
import {BlockView} from '../BlockView'
import {contentItemTemplates} from '../editing/contentItemTemplates'
import {applyChange, type EditActions, type EditorProps} from '../editing/editorProps'
import {TapToEdit} from '../editing/TapToEdit'
import {TextEditor} from '../text/TextEditor'

type Row = NonNullable<AccordionBlock['content']>[number]
type Part = 'header' | 'body'

/** The single text block of a row's header or body, or null if there is anything else. */
function singleBlock(blocks: StoredBlock[] | undefined, type: TextBlock['type']) {
  const [block, otherBlock] = blocks ?? []
  return block?.type === type && !otherBlock ? (block as TextBlock) : null
}

const templateRow = (): Row => contentItemTemplates().expandable_list.content[0] ?? {}

/** A copy of a row without its texts, so that a new row has the same formatting. */
const withoutTexts = ({header, body}: Row): Row => ({
  header: header?.map(block => ({...block, text: ''})),
  body: body?.map(block => ({...block, text: ''})),
})

/** Edits an accordion whose rows consist of one heading and one text each. Others are read-only. */
export const AccordionEditor = ({item, edit, state}: EditorProps<AccordionBlock>) =>
  state === 'open' ? (
    <OpenAccordion item={item} edit={edit} />
  ) : (
    <TapToEdit edit={edit} state={state} label="Accordion list">
      <BlockView item={item} />
    </TapToEdit>
  )

function OpenAccordion({item, edit}: Omit<EditorProps<AccordionBlock>, 'state'>) {
  const [generation, setGeneration] = useState(1)
  // A double tap deletes only one row: the second tap would hit the next one, which has moved up.
  const unlessRowsMoved = useLayoutShiftGuard(item.content?.length ?? 0)
  const [addedIndex, setAddedIndex] = useState<number>()
  const rows = item.content ?? []
  const isEditable = rows.every(({header, body}) => singleBlock(header, 'text_header') && singleBlock(body, 'text'))
  const addRow = () => {
    setAddedIndex(rows.length)
    edit.change(({content = []}) => ({content: [...content, withoutTexts(content.at(-1) ?? templateRow())]}))
  }
  return (
    <View style={styles.settings}>
      <Button text="✓ Done" small color={palette.textSecondary} onPress={edit.close} />
      {isEditable ? (
        <>
          <HelpText text="This item is an Accordion List. When a user touches a header, the text below it will expand or collapse." />
          {/* Deleting a row changes this key, which remounts the other rows. Otherwise the next row would get the
              deleted row's index, and with it the open editor. */}
          <View key={generation}>
            {rows.map((row, index) => (
              <RowEditor
                // biome-ignore lint/suspicious/noArrayIndexKey: rows are identified by their index
                key={index}
                row={row}
                index={index}
                isNew={index === addedIndex}
                edit={edit}
                onDelete={
                  rows.length > 1
                    ? unlessRowsMoved(() => {
                        setGeneration(generation + 1)
                        setAddedIndex(undefined)
                        edit.change(({content}) => ({content: content?.toSpliced(index, 1)}))
                      })
                    : undefined
                }
              />
            ))}
          </View>
          <Button
            text="Add an Expandable Item"
            icon="plus"
            small
            color={palette.textSecondary}
            style={styles.add}
            onPress={addRow}
          />
        </>
      ) : (
        <>
          <SectionHeading>Uh oh...</SectionHeading>
          <Text>
            This content has custom formatting, so you're not able to edit it, sorry! Please reach out to us and we'll
            make changes for you: {build.supportEmail}
          </Text>
        </>
      )}
    </View>
  )
}

type RowEditorProps = {
  row: Row
  index: number
  isNew: boolean
  edit: EditActions<AccordionBlock>
  onDelete?: () => void
}

function RowEditor({row, index, isNew, edit, onDelete}: RowEditorProps) {
  const [openPart, setOpenPart] = useState<Part | null>(isNew ? 'header' : null)
  const edits = useMemo(() => {
    const actionsFor = (part: Part): EditActions<TextBlock> => ({
      open: () => setOpenPart(part),
      close: () => setOpenPart(previous => (previous === part ? null : previous)),
      showTools: edit.showTools,
      change: change =>
        edit.change(({content = []}) => ({
          content: content.map((otherRow, otherIndex) => {
            const [text] = (otherRow[part] ?? []) as TextBlock[]
            if (otherIndex !== index || !text) return otherRow
            return {...otherRow, [part]: [applyChange(text, change)]}
          }),
        })),
    })
    return {header: actionsFor('header'), body: actionsFor('body')}
  }, [edit, index])

  const renderText = (part: Part, text: TextBlock | null) =>
    text ? (
      <TextEditor
        item={text}
        edit={edits[part]}
        state={openPart === part ? 'open' : 'closed'}
        allowChangeType={false}
      />
    ) : null
  return (
    <View style={styles.row}>
      <View style={styles.header}>
        <View style={styles.text}>{renderText('header', singleBlock(row.header, 'text_header'))}</View>
        {onDelete ? (
          <Touchable accessibilityLabel="Delete this row" hitSlop={10} onPress={onDelete}>
            <Icon set="FontAwesome" name="trash-o" size={24} color={Glob.get('dangerRed')} />
          </Touchable>
        ) : null}
      </View>
      {renderText('body', singleBlock(row.body, 'text'))}
    </View>
  )
}

const styles = StyleSheet.create({
  settings: {width: '90%', alignSelf: 'center'},
  row: {paddingVertical: 15, gap: 10, borderBottomWidth: 1, borderBottomColor: Glob.get('very light gray')},
  header: {flexDirection: 'row'},
  text: {flex: 1},
  add: {width: 0.8 * Glob.get('dimensions').width, marginTop: 20},
})
