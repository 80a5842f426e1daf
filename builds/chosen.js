const {existsSync, readFileSync} = require('node:fs')
const {join} = require('node:path')

/** The file in android/ and ios/ that contains the slug of the build for which they were generated. */
const note = 'chosenBuild'

/**
 * Returns the slug of the build that runs: the value of BUILD, or else the build for which the native projects were
 * generated. Xcode and Android Studio don't set BUILD.
 */
function chosenBuild() {
  if (process.env.BUILD) return process.env.BUILD
  const notes = ['android', 'ios'].map(platform => join(__dirname, '..', platform, note)).filter(existsSync)
  const [slug = 'vantilo', other] = new Set(notes.map(path => readFileSync(path, 'utf8')))
  if (other) throw new Error(`android/ and ios/ hold different builds. Make both anew: BUILD=${slug} npx expo prebuild`)
  return slug
}

module.exports = {chosenBuild, note}
