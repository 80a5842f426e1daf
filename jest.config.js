const {transform} = require('jest-expo/jest-preset')

const source = '\\.[jt]sx?$'
const [babelJest, options] = transform[source]

module.exports = {
  preset: 'jest-expo',
  // A misspelled name isn't a passed test.
  passWithNoTests: false,
  resolver: 'react-native-reanimated/jest/resolver.js',
  // Jest can't load on demand: `import()` becomes a plain require.
  transform: {[source]: [babelJest, {...options, plugins: ['./jest.dynamicImport.js']}]},
  moduleNameMapper: {
    '^#build/(.*)$': '<rootDir>/builds/vantilo/$1',
    '^#builds/(.*)$': '<rootDir>/builds/$1',
    '^#resources/(.*)$': '<rootDir>/resources/$1',
    '^#/(.*)$': '<rootDir>/src/$1',
  },
  // Many packages ship ES modules or Flow: Babel compiles all of them, once.
  transformIgnorePatterns: [
    '/node_modules/(react-native-reanimated|react-native-worklets)/plugin/',
    '/node_modules/@babel/',
    '/node_modules/node-forge/',
    // Large ones that run as they are.
    '/node_modules/(@firebase|jest-circus|jest-runner|lodash|ramda|react|react-reconciler)/',
  ],
  roots: ['<rootDir>/src', '<rootDir>/builds'],
  // A busy machine compiles slowly, and then loads the program within the first test.
  testTimeout: 120_000,
  setupFiles: ['react-native-gesture-handler/jestSetup', './jest.setup.js'],
}
