import AsyncStorage from '@react-native-async-storage/async-storage'

// Stores texts of any length on the device. Secrets belong in the secure store instead.

export const saveText = (key: string, text: string) => AsyncStorage.setItem(key, text)

export const removeText = (key: string) => AsyncStorage.removeItem(key)

/** All texts whose keys begin with `prefix`. */
export async function loadTexts(prefix: string): Promise<[key: string, text: string][]> {
  const keys = (await AsyncStorage.getAllKeys()).filter(key => key.startsWith(prefix))
  return (await AsyncStorage.multiGet(keys)).map(([key, text]) => [key, text ?? ''])
}
