export async function keepText(name: string, text: string) {
  localStorage.setItem(name, text)
}

export async function dropText(name: string) {
  localStorage.removeItem(name)
}

export const keptTexts = async (start: string): Promise<[name: string, text: string][]> =>
  Object.entries(localStorage).filter(([name]) => name.startsWith(start))
