// Browsers have only one storage for both.
export {deleteItem as dropText, setItem as keepText} from './secureStore.web'

export const keptTexts = async (start: string): Promise<[name: string, text: string][]> =>
  Object.entries(localStorage).filter(([name]) => name.startsWith(start))
