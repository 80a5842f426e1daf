// Browsers have only one storage, for texts as well as secrets.
export {deleteItem as removeText, setItem as saveText} from './secureStore.web'

export const loadTexts = async (prefix: string): Promise<[key: string, text: string][]> =>
  Object.entries(localStorage).filter(([key]) => key.startsWith(prefix))
