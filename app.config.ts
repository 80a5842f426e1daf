import {writeFileSync} from 'node:fs'
import {join} from 'node:path'
import type {ExpoConfig} from 'expo/config'
import {withDangerousMod} from 'expo/config-plugins'
import {chosenBuild, note} from './builds/chosen.js'
import type {Build} from './builds/settings'

const slug = chosenBuild()
const {build} = require(`./builds/${slug}/build.ts`) as {build: Build}
const folder = `./builds/${slug}`

// Read by people when the phone asks whether they allow it.
const cameraPermission = 'Take pictures for screens and posts, and scan codes.'
const photosPermission = 'Choose pictures and videos to put into this app.'
const microphonePermission = 'Film with sound where a web page in this app asks for a video.'
const calendarPermission = "Put the events of this app into your calendar when you touch 'Add to Calendar'."

const config: ExpoConfig = {
  name: build.name,
  slug: build.slug,
  version: build.version,
  scheme: build.slug,
  orientation: 'portrait',
  platforms: ['ios', 'android', 'web'],
  icon: `${folder}/icon.png`,
  ios: {
    bundleIdentifier: build.bundleID,
    buildNumber: String(build.iosBuild),
    supportsTablet: true,
    userInterfaceStyle: 'automatic',
    // A picture on a web page can be saved by touching it for long.
    infoPlist: {NSPhotoLibraryAddUsageDescription: 'Keep a picture from this app among your photos.'},
  },
  android: {
    package: build.bundleID,
    versionCode: build.androidBuild,
    googleServicesFile: build.googleServicesFile && `${folder}/${build.googleServicesFile}`,
    adaptiveIcon: {
      foregroundImage: `${folder}/androidIcon.png`,
      monochromeImage: `${folder}/tintedIcon.png`,
      backgroundColor: build.primaryColor,
    },
    // The phone's own dialog adds to the calendar, the camera app films, and nothing is drawn over other apps.
    blockedPermissions: [
      'android.permission.RECORD_AUDIO',
      'android.permission.READ_CALENDAR',
      'android.permission.WRITE_CALENDAR',
      'android.permission.SYSTEM_ALERT_WINDOW',
    ],
  },
  web: {bundler: 'metro', output: 'single', favicon: `${folder}/icon.png`},
  plugins: [
    ['expo-splash-screen', {image: `${folder}/icon.png`, backgroundColor: build.primaryColor}],
    ['expo-notifications', {icon: `${folder}/messageIcon.png`, color: build.primaryColor}],
    // Nothing here records sound. But an iPhone ends an app that can't say what a web page's camera needs it for.
    ['expo-image-picker', {cameraPermission, photosPermission, microphonePermission}],
    ['expo-camera', {cameraPermission, microphonePermission, recordAudioAndroid: false}],
    ['expo-calendar', {calendarPermission, remindersPermission: false}],
    // Android's backups leave out who is signed in and what still waits to be sent, as those of iPhones do.
    ['expo-secure-store', {faceIDPermission: false}],
  ],
  updates: {enabled: Boolean(build.updatesURL), url: build.updatesURL},
  runtimeVersion: {policy: 'appVersion'},
  // A part that several screens share is fetched by those screens alone, not by everybody at the start.
  experiments: {chunking: {mode: 'granular'}},
}

/** What Xcode and Android Studio bundle later is this build, too. */
const keepBuild = (into: ExpoConfig, platform: 'android' | 'ios') =>
  withDangerousMod(into, [
    platform,
    project => {
      writeFileSync(join(project.modRequest.platformProjectRoot, note), slug)
      return project
    },
  ])

export default keepBuild(keepBuild(config, 'android'), 'ios')
