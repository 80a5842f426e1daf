const path = require('node:path')
const {getDefaultConfig} = require('expo/metro-config')
const {chosenBuild} = require('./builds/chosen.js')

const config = getDefaultConfig(__dirname)
const build = path.join(__dirname, 'builds', chosenBuild())

// "#build/…" is the folder of the build being made: its identity, settings and pictures.
config.resolver.resolveRequest = (context, name, platform) =>
  context.resolveRequest(
    context,
    name.startsWith('#build/') ? path.join(build, name.slice('#build/'.length)) : name,
    platform,
  )

// The reader of QR codes, which browsers lack.
config.resolver.assetExts.push('wasm')

// Code runs when it is first used, not all of it at the start.
config.transformer.getTransformOptions = async () => ({
  transform: {experimentalImportSupport: true, inlineRequires: true},
})

module.exports = config
