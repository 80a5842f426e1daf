const {existsSync, readFileSync} = require('node:fs')
const {join} = require('node:path')

/** Name of the file in android/ and ios/ that contains the slug of the build for which they were generated. */
const slugFile = 'chosenBuild'

/**
 * Returns the slug of the build that runs. The first of these that exists counts:
 * - the value of BUILD
 * - the build for which the native projects were generated, since Xcode and Android Studio don't set BUILD
 * - the platform's own build
 */
function chosenBuild() {
  if (process.env.BUILD) return process.env.BUILD
  const files = ['android', 'ios'].map(platform => join(__dirname, '..', platform, slugFile)).filter(existsSync)
  const [slug = 'vantilo', other] = new Set(files.map(path => readFileSync(path, 'utf8')))
  if (other) throw new Error(`android/ and ios/ hold different builds. Make both anew: BUILD=${slug} npx expo prebuild`)
  return slug
}

module.exports = {chosenBuild, slugFile}
