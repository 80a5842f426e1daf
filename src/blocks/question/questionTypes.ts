import type {QuestionBlock} from '#/core/blocks'

type QuestionType = NonNullable<QuestionBlock['inputType']>

/** What an editor offers. Other types come from elsewhere and stay as they are. */
export const questionTypes: {value: QuestionType; text: string; icon: string}[] = [
  {value: 'text', text: 'Short answer', icon: '33afedab-b6e7-4b2a-aacc-7e66d6d15a5f'},
  {value: 'number', text: 'Number', icon: '5bfb1d90-ad32-473a-a8f4-7febe4206ade'},
  {value: 'dropdown', text: 'Dropdown', icon: 'fc1a4221-05fa-47c1-864a-b6268101cfdb'},
  {value: 'date', text: 'Date', icon: 'calendar'},
]

/** What is filled in for one type may not fit another. The options stay, in case somebody comes back to them. */
export const becomes =
  (inputType: QuestionType) =>
  ({dropdownOptions}: QuestionBlock): Partial<QuestionBlock> => ({
    inputType,
    prefillWithSavedFormAnswers: null,
    prefillWithUserField: null,
    ...(inputType === 'dropdown' && !dropdownOptions && {dropdownOptions: ['']}),
  })
