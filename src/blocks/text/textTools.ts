import type {TextBlock} from '#/core/blocks'

type Tool = {
  name: string
  /** The button's icon. Without one, the button shows `text`. */
  icon?: string
  text?: string
  /** Changes a paragraph to a heading, or back. Not offered where `allowChangeType` is false. */
  changesType?: true
  change: (now: TextBlock) => Partial<TextBlock>
}

type Style = NonNullable<TextBlock['style']>

const set =
  <Field extends keyof Style>(field: Field, value: Style[Field]) =>
  ({style}: TextBlock) => ({style: {...style, [field]: value}})

const toggle =
  <Field extends keyof Style>(field: Field, on: Style[Field], off: Style[Field]) =>
  (now: TextBlock) =>
    set(field, now.style?.[field] === on ? off : on)(now)

const resize =
  (factor: number) =>
  ({fontSizeMultiplier = 1}: TextBlock) => ({fontSizeMultiplier: fontSizeMultiplier * factor})

/** Removes bullets that were typed by hand. */
const unmarked = (text = '') => text.replace(/^[•·*–-] +/gm, '')

/** The formatting buttons of the text editor. */
export const textTools: Tool[] = [
  {name: 'Heading', icon: 'format-header-1', changesType: true, change: () => ({type: 'text_header'})},
  {name: 'Paragraph', text: 'p', changesType: true, change: () => ({type: 'text'})},
  {name: 'Bold', icon: 'format-bold', change: toggle('fontWeight', 'bold', 'normal')},
  {name: 'Italic', icon: 'format-italic', change: toggle('fontStyle', 'italic', 'normal')},
  {name: 'Underline', icon: 'format-underline', change: toggle('textDecorationLine', 'underline', 'none')},
  {name: 'Larger', text: 'A+', change: resize(1.3)},
  {name: 'Smaller', text: 'A-', change: resize(0.8)},
  {name: 'Align left', icon: 'format-align-left', change: set('textAlign', 'left')},
  {name: 'Align center', icon: 'format-align-center', change: set('textAlign', 'center')},
  {name: 'Align right', icon: 'format-align-right', change: set('textAlign', 'right')},
  {
    name: 'Bullets',
    icon: 'format-list-bulleted',
    change: ({bulletPoints, text}) =>
      bulletPoints ? {bulletPoints: false} : {bulletPoints: true, text: unmarked(text)},
  },
]
