// Stores texts on the device. Browsers have no separate storage for secrets, so texts and secrets share `localStorage`.
export {deleteItem as removeText, setItem as saveText} from './secureStore.web'

export const loadTexts = async (prefix: string): Promise<[key: string, text: string][]> =>
  Object.entries(localStorage).filter(([key]) => key.startsWith(prefix))
