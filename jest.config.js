const { watchPlugins: _a, ...logic } = require('jest-expo/node/jest-preset');
const { watchPlugins: _b, ...screens } = require('jest-expo/android/jest-preset');

// Packages that ship only ES modules and so must pass through Babel in tests.
const modules = ['@noble', 'idb-keyval', '@maplibre', '@shopify/flash-list'].join('|');
const transformIgnorePatterns = (preset) =>
  preset.transformIgnorePatterns.map((p) => p.replace('(?!(', `(?!(${modules}|`));
const transform = (preset, caller) =>
  Object.fromEntries(
    Object.entries(preset.transform).map(([files, how]) => [
      files,
      how[0] === 'babel-jest'
        ? [
            'babel-jest',
            {
              caller: { ...how[1].caller, ...caller },
              plugins: [require.resolve('./jest.imports.js')],
            },
          ]
        : how,
    ]),
  );
const day = '<rootDir>/jest.day.js';
const paths = { '^@/(.*)$': '<rootDir>/src/$1' };

module.exports = {
  globalSetup: '<rootDir>/jest.start.js',
  projects: [
    {
      // Plain logic in Node. Adapters have a version for tests: "kv.node.ts" stands in for "kv.ts".
      ...logic,
      displayName: 'logic',
      setupFiles: [day, ...logic.setupFiles],
      // The maps of the local backend reckon a lot, and Jest's own Math is slow to reach.
      sandboxInjectedGlobals: ['Math'],
      testMatch: ['<rootDir>/(src|server|tools)/**/*.test.ts'],
      moduleNameMapper: {
        ...paths,
        '^react-native$': 'react-native-web',
        '^expo-router$': '<rootDir>/src/core/ui/expoRouter.node.ts',
        ...logic.moduleNameMapper,
      },
      transform: transform(logic),
      transformIgnorePatterns: transformIgnorePatterns(logic),
    },
    {
      // Screens on React Native's own components.
      ...screens,
      displayName: 'screens',
      testMatch: ['<rootDir>/src/**/*.test.tsx'],
      moduleNameMapper: { ...paths, ...screens.moduleNameMapper },
      moduleFileExtensions: ['node.ts', 'node.tsx', ...screens.moduleFileExtensions],
      // As in the app: what a view reads without following it stays as it was.
      transform: transform(screens, { supportsReactCompiler: true }),
      transformIgnorePatterns: transformIgnorePatterns(screens),
      resolver: '<rootDir>/jest.resolver.js',
      setupFiles: [day, ...screens.setupFiles, 'react-native-gesture-handler/jestSetup'],
      setupFilesAfterEnv: ['<rootDir>/jest.setup.js'],
    },
  ],
};
