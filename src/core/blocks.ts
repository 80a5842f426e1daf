import type {ImageStyle, TextStyle, ViewStyle} from 'react-native'

// What custom screens and forms are made of. Every field may be missing: people's records are older than the newest
// field, and the database drops what is empty. Fields marked "filled" may hold placeholders, as in {{member.firstName}}.

export type TextBlock = {
  type: 'text' | 'text_header'
  /** Filled. */
  text?: string
  style?: TextStyle
  fontSizeMultiplier?: number
  /** What its editor says while there is no text. */
  placeholder?: string
  /** Every line is shown with a bullet, which isn't stored. */
  bulletPoints?: boolean
}

/** A block whose file is still on its way to the file store. */
export type AwaitedFile = {
  /** The device's own address of it. */
  mediaToUpload?: string
  /** Stored in its place until the upload has ended, which finds its block by it. */
  awaitedUpload?: string
}

/** All texts but the colour are filled. */
export type ButtonBlock = AwaitedFile & {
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
  /** Of a web page or a PDF. */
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

export type MediaBlock = AwaitedFile & {
  type: 'image' | 'video'
  /** The address, filled, under the name of the type. */
  image?: string
  video?: string
  small?: boolean
  /** Shares of the screen's width. */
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

/** A line, or some empty room. */
type BareBlock = {type: 'horizontal_line' | 'blank_space'}

export type LinkListBlock = {
  type: 'link_list'
  /** Title and address are filled. Older rows have a `navName` for a title. */
  rows?: {title?: string; navName?: string; url?: string}[]
}

export type AccordionBlock = {
  type: 'expandable_list'
  content?: {header?: StoredBlock[]; body?: StoredBlock[]}[]
}

/** Begins or ends a stretch of blocks that is repeated for every row of a spreadsheet. */
export type FeedMark = {
  type: 'data_source'
  isStart?: boolean
  googleSheetID?: string
  googleSheetName?: string
  /** The columns that members may filter by. */
  filters?: Record<string, boolean>
  showFiltersOpenByDefault?: boolean
  isRepeating?: boolean
}

export type HTMLBlock = {
  type: 'html'
  /** Filled. */
  code?: string
}

export type QuestionBlock = {
  type: 'form_question'
  /** What the answer is filed under. */
  id?: string
  question?: string
  inputType?: 'text' | 'number' | 'dropdown' | 'date' | 'listBuilder'
  isRequired?: boolean
  dropdownOptions?: string[]
  dropdownPlaceholder?: string
  prefillWithSavedFormAnswers?: boolean | null
  prefillWithUserField?: 'fullName' | 'firstName' | 'lastName' | 'email' | 'phoneNumber' | '' | null
  restrictDateInputToPast3Days?: boolean
  listItemInputName?: string
  googleFormFieldID?: string | number
  answer?: string
}

/** One option of a list that a member puts together, with what they typed beside it. */
export type PickedItem = {text: string; inputValue?: string}

export type Answer = string | PickedItem[]

/** By the question's id. What was never touched is missing, what was emptied again is an empty text. */
export type Answers = Record<string, Answer | undefined>

/** Kinds that an editor can turn into each other share a type. */
export type Block =
  | TextBlock
  | ButtonBlock
  | MediaBlock
  | ProductBlock
  | BareBlock
  | LinkListBlock
  | AccordionBlock
  | FeedMark
  | HTMLBlock
  | QuestionBlock

export type Kind = Block['type']

/** The type for a kind. */
export type BlockOf<Name extends Kind, Each = Block> = Each extends {type: infer Names}
  ? Name extends Names
    ? Each
    : never
  : never

/** As it is stored, perhaps of a kind or with fields that this version doesn't know: it is only ever copied whole. */
export type StoredBlock = {type: string}

/** While its screen is open, each block has a key of its own, which is never stored. */
export type ListedBlock = StoredBlock & {key: string}
