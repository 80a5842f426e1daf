const {transform} = require('jest-expo/jest-preset')

const source = '\\.[jt]sx?$'
const [babelJest, options] = transform[source]

module.exports = {
  preset: 'jest-expo',
  // A misspelled path must not count as a passed test.
  passWithNoTests: false,
  resolver: 'react-native-reanimated/jest/resolver.js',
  // Jest can't load code on demand, so `import()` becomes `require`.
  transform: {[source]: [babelJest, {...options, plugins: ['./jest.dynamicImport.js']}]},
  moduleNameMapper: {
    '^#build/(.*)$': '<rootDir>/builds/vantilo/$1',
    '^#builds/(.*)$': '<rootDir>/builds/$1',
    '^#resources/(.*)$': '<rootDir>/resources/$1',
    '^#/(.*)$': '<rootDir>/src/$1',
  },
  // Many packages contain ES modules or Flow types. Babel compiles all packages except the following, and caches the
  // result.
  transformIgnorePatterns: [
    '/node_modules/(react-native-reanimated|react-native-worklets)/plugin/',
    '/node_modules/@babel/',
    '/node_modules/node-forge/',
    // Large packages that run without compilation.
    '/node_modules/(@firebase|jest-circus|jest-runner|lodash|ramda|react|react-reconciler)/',
  ],
  roots: ['<rootDir>/src', '<rootDir>/builds'],
  // On a busy machine, the first test of a file may have to wait until the whole app is compiled.
  testTimeout: 120_000,
  setupFiles: ['react-native-gesture-handler/jestSetup', './jest.setup.js'],
}
