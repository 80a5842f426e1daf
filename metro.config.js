const path = require('node:path')
const {getDefaultConfig} = require('expo/metro-config')
const {chosenBuild} = require('./builds/chosen.js')

const config = getDefaultConfig(__dirname)
const build = path.join(__dirname, 'builds', chosenBuild())

// `#build/…` resolves to the folder of the current build, with its identity, settings and pictures.
config.resolver.resolveRequest = (context, name, platform) =>
  context.resolveRequest(
    context,
    name.startsWith('#build/') ? path.join(build, name.slice('#build/'.length)) : name,
    platform,
  )

// Bundles WebAssembly files, such as the QR code reader for browsers.
config.resolver.assetExts.push('wasm')

// Runs modules when they are first used, not all of them at the start.
config.transformer.getTransformOptions = async () => ({
  transform: {experimentalImportSupport: true, inlineRequires: true},
})

module.exports = config
