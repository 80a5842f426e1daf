import {act, renderHook} from '@testing-library/react-native'
import {useAutosavedText} from './useAutosavedText'

test('typing doesn’t wait for slow saves, and a refused save restores the last saved text', async () => {
  const saves: ((isSaved: boolean) => void)[] = []
  const write = () => new Promise<boolean>(settle => saves.push(settle))
  const {result, rerender} = await renderHook(({stored}: {stored: string}) => useAutosavedText(stored, write), {
    initialProps: {stored: ''},
  })
  const type = (text: string) => act(async () => result.current[1](text))
  const settle = (save: number, isSaved: boolean) => act(async () => saves[save]?.(isSaved))

  await type('A')
  await type('AB')
  await settle(0, true)
  expect(result.current[0]).toBe('AB')
  await settle(1, false)
  expect(result.current[0]).toBe('A')

  await rerender({stored: 'from elsewhere'})
  expect(result.current[0]).toBe('from elsewhere')
})
