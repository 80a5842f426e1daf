import {type ReactNode, useMemo, useState} from 'react'
import {View} from 'react-native'
import type {ButtonBlock, TextBlock} from '#/core/blocks'
import type {Banner} from '#/core/records'
import {Glob} from '#/services/Glob'
import {BannerStrip, messageInset} from './BannerStrip'
import {ButtonEditor} from './button/ButtonEditor'
import {changed, type Edit} from './editing/contract'
import {EditorCard} from './editing/EditorCard'
import {TextEditor} from './text/TextEditor'

/** A banner with all parts that its editor needs. */
export type EditedBanner = Banner & {textItem: TextBlock; buttonItem: ButtonBlock}

type Part = 'textItem' | 'buttonItem'

type Props = {
  banner: EditedBanner
  /** Must have a stable identity. */
  change: (to: (now: EditedBanner) => EditedBanner) => void
  /** Receives the buttons for the bar above the keyboard, or none once the text is closed. */
  showTools: (tools: ReactNode[]) => void
}

/** The banner as members will see it. Its text and its button are edited in place. */
export function EditableBanner({banner, change, showTools}: Props) {
  const [open, setOpen] = useState<Part | null>(null)
  const edits = useMemo(() => {
    const editOf = <Item extends TextBlock | ButtonBlock>(
      part: Part,
      put: (now: EditedBanner, item: Item) => EditedBanner,
    ): Edit<Item> => ({
      open: () => setOpen(part),
      close: () => setOpen(now => (now === part ? null : now)),
      showTools,
      change: to =>
        change(now => {
          return put(now, changed(now[part] as Item, to))
        }),
    })
    return {
      text: editOf<TextBlock>('textItem', (now, textItem) => ({...now, textItem, text: textItem.text})),
      button: editOf<ButtonBlock>('buttonItem', (now, buttonItem) => ({
        ...now,
        buttonItem: {...buttonItem, flat: true},
      })),
    }
  }, [change, showTools])

  const isWriting = open === 'textItem'
  return (
    <BannerStrip
      banner={banner}
      maxHeight={isWriting ? 0.7 * Glob.get('dimensions').height : undefined}
      message={
        <EditorCard isOpen={isWriting}>
          <View style={messageInset}>
            <TextEditor
              item={banner.textItem}
              edit={edits.text}
              state={isWriting ? 'open' : 'closed'}
              allowChangeType={false}
            />
          </View>
        </EditorCard>
      }
    >
      {banner.showButton ? (
        <EditorCard isOpen={open === 'buttonItem'}>
          <ButtonEditor
            item={{...banner.buttonItem, flat: true}}
            edit={edits.button}
            state={open === 'buttonItem' ? 'open' : 'closed'}
          />
        </EditorCard>
      ) : null}
    </BannerStrip>
  )
}
