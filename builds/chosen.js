const {existsSync, readFileSync} = require('node:fs')
const {join} = require('node:path')

const note = 'chosenBuild'

/**
 * Returns the slug of the build. Xcode and Android Studio don't set BUILD, so native projects store the build they were
 * generated for.
 */
function chosenBuild() {
  if (process.env.BUILD) return process.env.BUILD
  const notes = ['android', 'ios'].map(platform => join(__dirname, '..', platform, note)).filter(existsSync)
  const [slug = 'vantilo', other] = new Set(notes.map(path => readFileSync(path, 'utf8')))
  if (other) throw new Error(`android/ and ios/ hold different builds. Make both anew: BUILD=${slug} npx expo prebuild`)
  return slug
}

module.exports = {chosenBuild, note}
