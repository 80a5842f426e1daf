import {act, renderHook} from '@testing-library/react-native'
import {useBullets} from './useBullets'

test('the bullets disappear when the user places the cursor, which stays at the same letter', async () => {
  const write = jest.fn()
  const shown: ReturnType<typeof useBullets>[] = []
  const item = {type: 'text', text: 'Boots\nHat\n\nSpoon', bulletPoints: true} as const
  const {result} = await renderHook(() => {
    const field = useBullets(item, true, write)
    shown.push(field)
    return field
  })
  expect(result.current.value).toBe('• Boots\n• Hat\n\n• Spoon')

  const index = '• Boots\n• H'.length
  const event = {nativeEvent: {selection: {start: index, end: index}}}
  await act(() => result.current.onSelectionChange?.(event as never))
  const raw = shown.find(({value}) => value === item.text)
  expect(raw?.selection).toEqual({start: 'Boots\nH'.length, end: 'Boots\nH'.length})
  expect(result.current).toMatchObject({value: item.text, selection: undefined, onChangeText: write})
})

test('text that is typed while bullets are shown is stored without them', async () => {
  const write = jest.fn()
  const {result} = await renderHook(() => useBullets({type: 'text', text: 'a', bulletPoints: true}, true, write))
  await act(() => result.current.onChangeText?.('• a\n• bc'))
  expect(write).toHaveBeenCalledWith('a\nbc')
})
