require('react-native-reanimated').setUpTests();
require('@shopify/flash-list/jestSetup');
jest.mock('react-native-keyboard-controller', () =>
  require('react-native-keyboard-controller/jest'),
);
jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
require('@testing-library/react-native').configure({
  asyncUtilTimeout: require('./tools/lib/day.cjs').patience(),
});
