module.exports = {
  preset: 'jest-expo',
  resolver: 'react-native-reanimated/jest/resolver.js',
  moduleNameMapper: {'^#build/(.*)$': '<rootDir>/builds/vantilo/$1',
    '^#resources/(.*)$': '<rootDir>/resources/$1', '^#/(.*)$': '<rootDir>/src/$1'},
  // Many packages ship ES modules or Flow: Babel compiles all of them, once.
  transformIgnorePatterns: [
    '/node_modules/(react-native-reanimated|react-native-worklets)/plugin/',
    '/node_modules/@babel/',
  ],
  roots: ['<rootDir>/src', '<rootDir>/builds'],
  setupFiles: ['react-native-gesture-handler/jestSetup', './jest.setup.js'],
}
