import type {ImageStyle, TextStyle, ViewStyle} from 'react-native'

// Content blocks of custom screens and forms. Every field may be missing: stored blocks can be older than the field,
// and the database drops empty values. Texts marked as templates may contain placeholders, such as
// {{member.firstName}}.

export type TextBlock = {
  type: 'text' | 'text_header'
  /** Template. */
  text?: string
  style?: TextStyle
  fontSizeMultiplier?: number
  /** Shown in the block's editor while there is no text. */
  placeholder?: string
  /** Every line is shown with a bullet. The bullets aren't stored. */
  bulletPoints?: boolean
}

/** Fields of a block whose file is still being uploaded. */
export type PendingUploadFields = {
  /** Local URI of the file on this device. */
  mediaToUpload?: string
  /** Id of the upload. Stored instead of the local URI, so that the finished upload finds its block. */
  awaitedUpload?: string
}

/** All strings except `color` are templates. */
export type ButtonBlock = PendingUploadFields & {
  type:
    | 'button_web'
    | 'button_nav'
    | 'button_call'
    | 'button_email'
    | 'button_sms'
    | 'button_chat'
    | 'button_app_switcher'
    | 'button_share_app'
    | 'button_pdf'
  title?: string
  /** URL of a web page or a PDF. */
  url?: string
  openExternally?: boolean
  /** `navName` of a screen. */
  portal?: string
  number?: string
  email?: string
  /** Phone numbers for a text message, a member's uid for a chat. */
  recipient?: string
  /** The text message. */
  content?: string
  appID?: string
  small?: boolean
  flat?: boolean
  outline?: boolean
  isLinkStyle?: boolean
  align?: 'left' | 'center' | 'right'
  color?: string
  style?: ViewStyle
  textStyle?: TextStyle
}

export type MediaBlock = PendingUploadFields & {
  type: 'image' | 'video'
  /** URL of the image. Template. */
  image?: string
  /** URL of the video. Template. */
  video?: string
  small?: boolean
  /** Width and height as fractions of the screen's width. */
  width?: number
  height?: number
  style?: ImageStyle
  autoPlay?: boolean
  loop?: boolean
  uploaded?: boolean
  aiPrompt?: string
  isAIGenerated?: boolean
}

export type ProductBlock = {type: 'commerce_product'; productID?: string | null}

type BareBlock = {type: 'horizontal_line' | 'blank_space'}

export type LinkListBlock = {
  type: 'link_list'
  /** `title` and `url` are templates. Older rows have a `navName` instead of a title. */
  rows?: {title?: string; navName?: string; url?: string}[]
}

export type AccordionBlock = {
  type: 'expandable_list'
  content?: {header?: StoredBlock[]; body?: StoredBlock[]}[]
}

/** Start or end of a data feed: a group of blocks that is repeated for every row of a spreadsheet. */
export type DataFeedMarker = {
  type: 'data_source'
  isStart?: boolean
  googleSheetID?: string
  googleSheetName?: string
  /** The columns that members may filter by. */
  filters?: Record<string, boolean>
  showFiltersOpenByDefault?: boolean
  /** Stored in the start of new data feeds, but never read. */
  isRepeating?: boolean
}

export type HTMLBlock = {
  type: 'html'
  /** Template. */
  code?: string
}

export type QuestionBlock = {
  type: 'form_question'
  /** Key under which the answer is stored. */
  id?: string
  question?: string
  inputType?: 'text' | 'number' | 'dropdown' | 'date' | 'listBuilder'
  isRequired?: boolean
  dropdownOptions?: string[]
  dropdownPlaceholder?: string
  prefillWithSavedFormAnswers?: boolean | null
  prefillWithUserField?: 'fullName' | 'firstName' | 'lastName' | 'email' | 'phoneNumber' | '' | null
  restrictDateInputToPast3Days?: boolean
  /** Label of the text field beside each item of a "listBuilder" answer, such as "Quantity". */
  listItemInputName?: string
  googleFormFieldID?: string | number
  answer?: string
}

/** An item that a member added to a "listBuilder" answer, with the text that they entered for it. */
export type PickedItem = {text: string; inputValue?: string}

export type Answer = string | PickedItem[]

/** Answers by question id. An untouched question has no entry, a cleared one has an empty text or list. */
export type Answers = Record<string, Answer | undefined>

/** All kinds of blocks. Kinds that an editor can convert into each other share a TypeScript type. */
export type Block =
  | TextBlock
  | ButtonBlock
  | MediaBlock
  | ProductBlock
  | BareBlock
  | LinkListBlock
  | AccordionBlock
  | DataFeedMarker
  | HTMLBlock
  | QuestionBlock

export type BlockType = Block['type']

/** The TypeScript type of one kind of block: `BlockOf<'video'>` is `MediaBlock`. */
export type BlockOf<Name extends BlockType, Each = Block> = Each extends {type: infer Names}
  ? Name extends Names
    ? Each
    : never
  : never

/** A block as stored. This version may not know its kind or all of its fields, so always copy it as a whole. */
export type StoredBlock = {type: string}

/** A block on an open screen. Its `key` is unique there and never stored. */
export type ListedBlock = StoredBlock & {key: string}
