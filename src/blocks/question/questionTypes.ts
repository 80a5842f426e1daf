import type {QuestionBlock} from '#/core/blocks'
import {iconIDs} from '#/core/icons'

type QuestionType = NonNullable<QuestionBlock['inputType']>

/** The types that the editor offers. Questions of another type, such as `listBuilder`, keep it until it is changed. */
export const questionTypes: {value: QuestionType; text: string; icon: string}[] = [
  {value: 'text', text: 'Short answer', icon: iconIDs['form-textbox']},
  {value: 'number', text: 'Number', icon: iconIDs.numeric},
  {value: 'dropdown', text: 'Dropdown', icon: iconIDs['form-dropdown']},
  {value: 'date', text: 'Date', icon: 'calendar'},
]

/**
 * Returns the change that gives a question another type. This turns off prefilled answers, which may not fit the new
 * type. The dropdown options stay, in case the user changes the type back.
 */
export const changeTypeTo =
  (inputType: QuestionType) =>
  ({dropdownOptions}: QuestionBlock): Partial<QuestionBlock> => ({
    inputType,
    prefillWithSavedFormAnswers: null,
    prefillWithUserField: null,
    ...(inputType === 'dropdown' && !dropdownOptions && {dropdownOptions: ['']}),
  })
