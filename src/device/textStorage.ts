import AsyncStorage from '@react-native-async-storage/async-storage'

// Stores texts of any length on the device. Secrets belong in the secure store instead.

export const saveText = (name: string, text: string) => AsyncStorage.setItem(name, text)

export const removeText = (name: string) => AsyncStorage.removeItem(name)

/** All texts whose names begin with `start`. */
export async function loadTexts(start: string): Promise<[name: string, text: string][]> {
  const names = (await AsyncStorage.getAllKeys()).filter(name => name.startsWith(start))
  return (await AsyncStorage.multiGet(names)).map(([name, text]) => [name, text ?? ''])
}
