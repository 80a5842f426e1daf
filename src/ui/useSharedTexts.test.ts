import {act, renderHook} from '@testing-library/react-native'
import {useSharedTexts} from './useSharedTexts'

/** A stored text that others may change at any moment. */
async function open(stored: string) {
  const note = {stored}
  const {result} = await renderHook(() => useSharedTexts({note: 'Note'}))
  const save = (typed: string, seen: string, write = async () => ({success: true})) =>
    act(async () =>
      result.current
        .store({
          typed: {note: typed},
          seen: {note: seen},
          read: async () => ({note: note.stored}),
          write: async before => {
            const reply = await write()
            if (reply.success && before.note === note.stored) note.stored = typed
            return reply
          },
        })
        .catch(() => {}),
    )
  return {note, save, newer: () => result.current.newer.note}
}

test.each([
  ['the same as before', 'Peanuts', undefined, 'Eggs'],
  ['what is typed here too', 'Eggs', undefined, 'Eggs'],
  ['something else', 'Bees', 'Bees', 'Bees'],
  ['nothing any more', '', '', ''],
])('if somebody else has stored %s, their text stays until the user has seen it', async (_, stored, shown, kept) => {
  const {note, save, newer} = await open(stored)
  await save('Eggs', 'Peanuts')
  expect([newer(), note.stored]).toEqual([shown, kept])
  await save('Eggs', 'Peanuts')
  expect([newer(), note.stored]).toEqual([undefined, 'Eggs'])
})

test('a text that was stored without a response doesn’t count as somebody else’s', async () => {
  const {note, save, newer} = await open('')
  await save('Eggs', '', async () => {
    note.stored = 'Eggs'
    throw new Error('The line broke.')
  })
  await save('Eggs, bees', '')
  expect([newer(), note.stored]).toEqual([undefined, 'Eggs, bees'])
})

test('detects a change that was made between reading and storing', async () => {
  const {note, save, newer} = await open('')
  await save('Eggs', '', async () => {
    note.stored = 'Bees'
    return {success: false}
  })
  expect([newer(), note.stored]).toEqual(['Bees', 'Bees'])
})
