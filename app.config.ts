import type {ExpoConfig} from 'expo/config'
import type {Build} from './builds/settings'

const slug = process.env.BUILD || 'vantilo'
const {build} = require(`./builds/${slug}/build.ts`) as {build: Build}
const pictures = `./builds/${slug}`

const config: ExpoConfig = {
  name: build.name,
  slug: build.slug,
  version: build.version,
  scheme: build.slug,
  orientation: 'portrait',
  userInterfaceStyle: 'automatic',
  platforms: ['ios', 'android', 'web'],
  icon: `${pictures}/icon.png`,
  ios: {bundleIdentifier: build.bundleID, buildNumber: String(build.iosBuild), supportsTablet: true},
  android: {package: build.bundleID, versionCode: build.androidBuild},
  web: {bundler: 'metro', output: 'single', favicon: `${pictures}/icon.png`},
  plugins: [['expo-splash-screen', {image: `${pictures}/icon.png`, backgroundColor: build.primaryColor}]],
  updates: {enabled: Boolean(build.updatesURL), url: build.updatesURL},
  runtimeVersion: {policy: 'appVersion'},
  // A part that several screens share is fetched by those screens alone, not by everybody at the start.
  experiments: {chunking: {mode: 'granular'}},
}

export default config
