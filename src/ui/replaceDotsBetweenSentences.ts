/**
 * Replaces the dot between two sentences by a space if the space after it is missing. Otherwise "on the lawn.Be there"
 * and "example.org.So come" would get links to the websites lawn.be and example.org.so. Words with a slash stay
 * unchanged, because the path of a URL may contain such dots.
 */
export const replaceDotsBetweenSentences = (text: string) =>
  text.replace(wordsWithoutSlash, word => word.replace(dottedNames, separateLastPart))

const wordsWithoutSlash = /(?<!\S)[^\s/]+(?!\S)/g
const dottedNames = /[\p{L}\p{N}_@+.-]+/gu

/** Turns "lawn.Be" into "lawn Be", unless the last part belongs to an address. */
function separateLastPart(name: string) {
  const parts = name
    .replace(/^(?:www\.|.*@)/i, '')
    .split('.')
    .filter(Boolean)
  const [previousPart = '', lastPart = ''] = parts.slice(-2)
  if (!/^\p{Lu}\p{Ll}+$/u.test(lastPart) || /^(?:Com|Org|Net|Edu|Gov)$/.test(lastPart)) return name
  // Some keyboards capitalize every part of an address: "Www.Example.Co.Uk". In "example.org.So", only the last part
  // has a capital, so it begins a sentence.
  const isAddress = parts.length > 2 ? /^\p{Lu}\p{Ll}/u.test(previousPart) : /^www\.|@/i.test(name)
  if (isAddress) return name
  const dot = name.lastIndexOf(`.${lastPart}`)
  return `${name.slice(0, dot)} ${name.slice(dot + 1)}`
}
