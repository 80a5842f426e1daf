/*
 * Runs the hook against a one-field record in memory, to see when it stores a text and when it
 * reports somebody else's. Each test opens the record, saves through the hook and compares the
 * reported version with the stored text. The hook remembers texts between saves, so their order
 * matters.
 */
import {act, renderHook} from '@testing-library/react-native'
import {useSharedTexts} from './useSharedTexts'

/**
 * Renders the hook for one text.
 * - `note.stored` is the text on the server. Tests change it as another user would.
 * - `respond` is the server's reply.
 * - `newer` returns the other user's version, if the hook has found one.
 */
async function open(stored: string) {
  const note = {stored}
  const {result} = await renderHook(() => useSharedTexts({note: 'Note'}))
  const save = (entered: string, previous: string, respond = async () => ({success: true})) =>
    act(async () =>
      result.current
        .store({
          entered: {note: entered},
          previous: {note: previous},
          read: async () => ({note: note.stored}),
          write: async stored => {
            // Runs between the hook's read and the comparison below, so a test can change the
            // record there or throw.
            const reply = await respond()
            if (reply.success && stored.note === note.stored) note.stored = entered
            return reply
          },
        })
        .catch(() => {}),
    )
  return {note, save, newer: () => result.current.newer.note}
}

test.each([
  ['the text that the user knows', 'Peanuts', undefined, 'Eggs'],
  ['the text that the user enters', 'Eggs', undefined, 'Eggs'],
  ['another text', 'Bees', 'Bees', 'Bees'],
  ['an empty text', '', '', ''],
])(
  'saving never replaces a text that the user hasn’t seen: somebody else has stored %s',
  async (_, stored, newerText, storedText) => {
    const {note, save, newer} = await open(stored)
    await save('Eggs', 'Peanuts')
    expect([newer(), note.stored]).toEqual([newerText, storedText])
    // After 'Bees' was refused, it is in `newer` and counts as known, so the same save now
    // replaces it.
    await save('Eggs', 'Peanuts')
    expect([newer(), note.stored]).toEqual([undefined, 'Eggs'])
  },
)

test('if the response to a save is lost, the stored text doesn’t count as somebody else’s', async () => {
  const {note, save, newer} = await open('')
  await save('Eggs', '', async () => {
    note.stored = 'Eggs'
    throw new Error('The line broke.')
  })
  // `previous` is still '', so 'Eggs' passes only because the hook noted it as sent before
  // writing.
  await save('Eggs, bees', '')
  expect([newer(), note.stored]).toEqual([undefined, 'Eggs, bees'])
})

test('detects a change that was made between reading and storing', async () => {
  const {note, save, newer} = await open('')
  await save('Eggs', '', async () => {
    note.stored = 'Bees'
    // Makes the hook read again: 'Bees' is neither entered, previous nor sent, so it is reported.
    return {success: false}
  })
  expect([newer(), note.stored]).toEqual(['Bees', 'Bees'])
})
