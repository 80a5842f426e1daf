import type {QuestionBlock} from '#/core/blocks'
import {icons} from '#/core/icons'

type QuestionType = NonNullable<QuestionBlock['inputType']>

/** What an editor offers. Other types come from elsewhere and stay as they are. */
export const questionTypes: {value: QuestionType; text: string; icon: string}[] = [
  {value: 'text', text: 'Short answer', icon: icons['form-textbox']},
  {value: 'number', text: 'Number', icon: icons.numeric},
  {value: 'dropdown', text: 'Dropdown', icon: icons['form-dropdown']},
  {value: 'date', text: 'Date', icon: 'calendar'},
]

/**
 * Changes the type of a question. Its prefilled answers may not fit the new one and go; its options stay, in case
 * somebody changes it back.
 */
export const becomes =
  (inputType: QuestionType) =>
  ({dropdownOptions}: QuestionBlock): Partial<QuestionBlock> => ({
    inputType,
    prefillWithSavedFormAnswers: null,
    prefillWithUserField: null,
    ...(inputType === 'dropdown' && !dropdownOptions && {dropdownOptions: ['']}),
  })
