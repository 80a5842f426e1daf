import {type ReactNode, useMemo, useState} from 'react'
import {View} from 'react-native'
import type {ButtonBlock, TextBlock} from '#/core/blocks'
import type {Banner} from '#/core/records'
import {Glob} from '#/services/Glob'
import {BannerStrip, messageInset} from './BannerStrip'
import {ButtonEditor} from './button/ButtonEditor'
import {EditorCard} from './editing/EditorCard'
import {applyChange, type EditActions} from './editing/editorProps'
import {TextEditor} from './text/TextEditor'

/** A banner with all parts that its editor needs. */
export type EditedBanner = Banner & {textItem: TextBlock; buttonItem: ButtonBlock}

type Part = 'textItem' | 'buttonItem'

type Props = {
  banner: EditedBanner
  /** Must have a stable identity. */
  onChange: (update: (previous: EditedBanner) => EditedBanner) => void
  /** Receives the buttons for the bar above the keyboard, or an empty list when the text is closed. */
  showTools: (tools: ReactNode[]) => void
}

/** The banner as members will see it. Its text and its button are edited in place. */
export function EditableBanner({banner, onChange, showTools}: Props) {
  const [openPart, setOpenPart] = useState<Part | null>(null)
  const actions = useMemo(() => {
    const actionsFor = <Item extends TextBlock | ButtonBlock>(
      part: Part,
      withItem: (previous: EditedBanner, item: Item) => EditedBanner,
    ): EditActions<Item> => ({
      open: () => setOpenPart(part),
      close: () => setOpenPart(previous => (previous === part ? null : previous)),
      showTools,
      change: itemChange => onChange(previous => withItem(previous, applyChange(previous[part] as Item, itemChange))),
    })
    return {
      text: actionsFor<TextBlock>('textItem', (previous, textItem) => ({...previous, textItem, text: textItem.text})),
      button: actionsFor<ButtonBlock>('buttonItem', (previous, buttonItem) => ({
        ...previous,
        buttonItem: {...buttonItem, flat: true},
      })),
    }
  }, [onChange, showTools])

  const isTextOpen = openPart === 'textItem'
  return (
    <BannerStrip
      banner={banner}
      maxHeight={isTextOpen ? 0.7 * Glob.get('dimensions').height : undefined}
      message={
        <EditorCard isOpen={isTextOpen}>
          <View style={messageInset}>
            <TextEditor
              item={banner.textItem}
              edit={actions.text}
              state={isTextOpen ? 'open' : 'closed'}
              allowChangeType={false}
            />
          </View>
        </EditorCard>
      }
    >
      {banner.showButton ? (
        <EditorCard isOpen={openPart === 'buttonItem'}>
          <ButtonEditor
            item={{...banner.buttonItem, flat: true}}
            edit={actions.button}
            state={openPart === 'buttonItem' ? 'open' : 'closed'}
          />
        </EditorCard>
      ) : null}
    </BannerStrip>
  )
}
