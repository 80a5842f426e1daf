import type {TextBlock} from '#/core/blocks'

type Tool = {
  name: string
  /** The button's icon. Without one, the button shows `text`. */
  icon?: string
  text?: string
  /**
   * True if the button changes a paragraph to a heading, or back. `TextEditor` hides these buttons if its prop
   * `allowChangeType` is false.
   */
  changesType?: true
  change: (previous: TextBlock) => Partial<TextBlock>
}

type TextBlockStyle = NonNullable<TextBlock['style']>

const setStyle =
  <Field extends keyof TextBlockStyle>(field: Field, value: TextBlockStyle[Field]) =>
  ({style}: TextBlock) => ({style: {...style, [field]: value}})

const toggleStyle =
  <Field extends keyof TextBlockStyle>(field: Field, on: TextBlockStyle[Field], off: TextBlockStyle[Field]) =>
  (previous: TextBlock) =>
    setStyle(field, previous.style?.[field] === on ? off : on)(previous)

const resize =
  (factor: number) =>
  ({fontSizeMultiplier = 1}: TextBlock) => ({fontSizeMultiplier: fontSizeMultiplier * factor})

/** Removes bullets that were entered as characters. */
const withoutTypedBullets = (text = '') => text.replace(/^[•·*–-] +/gm, '')

/** The formatting buttons of the text editor. */
export const textTools: Tool[] = [
  {name: 'Heading', icon: 'format-header-1', changesType: true, change: () => ({type: 'text_header'})},
  {name: 'Paragraph', text: 'p', changesType: true, change: () => ({type: 'text'})},
  {name: 'Bold', icon: 'format-bold', change: toggleStyle('fontWeight', 'bold', 'normal')},
  {name: 'Italic', icon: 'format-italic', change: toggleStyle('fontStyle', 'italic', 'normal')},
  {name: 'Underline', icon: 'format-underline', change: toggleStyle('textDecorationLine', 'underline', 'none')},
  {name: 'Larger', text: 'A+', change: resize(1.3)},
  {name: 'Smaller', text: 'A-', change: resize(0.8)},
  {name: 'Align left', icon: 'format-align-left', change: setStyle('textAlign', 'left')},
  {name: 'Align center', icon: 'format-align-center', change: setStyle('textAlign', 'center')},
  {name: 'Align right', icon: 'format-align-right', change: setStyle('textAlign', 'right')},
  {
    name: 'Bullets',
    icon: 'format-list-bulleted',
    change: ({bulletPoints, text}) =>
      bulletPoints ? {bulletPoints: false} : {bulletPoints: true, text: withoutTypedBullets(text)},
  },
]
