import {writeFileSync} from 'node:fs'
import {join} from 'node:path'
import type {ExpoConfig} from 'expo/config'
import {withDangerousMod} from 'expo/config-plugins'
import {chosenBuild, slugFile} from './builds/chosen.js'
import type {Build} from './builds/settings'

const slug = chosenBuild()
const {build} = require(`./builds/${slug}/build.ts`) as {build: Build}
const folder = `./builds/${slug}`

// Shown by the system when it asks for a permission.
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
    // A long press on a picture in a web page offers to save it.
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
    // Not needed: the system's own dialog adds events to the calendar, the camera app records videos, and nothing is
    // drawn over other apps.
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
    // The app doesn't record sound itself, but web pages in it may. Without `microphonePermission`, iOS would then
    // terminate the app.
    ['expo-image-picker', {cameraPermission, photosPermission, microphonePermission}],
    ['expo-camera', {cameraPermission, microphonePermission, recordAudioAndroid: false}],
    ['expo-calendar', {calendarPermission, remindersPermission: false}],
    // This plugin also sets Android's backup rules: they exclude the sign-in and unsent data, as on iOS.
    ['expo-secure-store', {faceIDPermission: false}],
  ],
  updates: {enabled: Boolean(build.updatesURL), url: build.updatesURL},
  runtimeVersion: {policy: 'appVersion'},
  // Code that several screens share is loaded with these screens, not at the start.
  experiments: {chunking: {mode: 'granular'}},
}

/** Stores the build in the native project, so that Xcode and Android Studio later bundle the same one. */
const keepBuild = (into: ExpoConfig, platform: 'android' | 'ios') =>
  withDangerousMod(into, [
    platform,
    project => {
      writeFileSync(join(project.modRequest.platformProjectRoot, slugFile), slug)
      return project
    },
  ])

export default keepBuild(keepBuild(config, 'android'), 'ios')
