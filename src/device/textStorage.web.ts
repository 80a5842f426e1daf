// Browsers have only one storage for both.
export {deleteItem as removeText, setItem as saveText} from './secureStore.web'

export const loadTexts = async (start: string): Promise<[name: string, text: string][]> =>
  Object.entries(localStorage).filter(([name]) => name.startsWith(start))
