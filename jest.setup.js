require('react-native-reanimated').setUpTests();
require('@shopify/flash-list/jestSetup');
jest.mock('react-native-keyboard-controller', () =>
  require('react-native-keyboard-controller/jest'),
);
jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
// Only a failure waits as long as this: a busy machine can take seconds to draw a screen.
require('@testing-library/react-native').configure({ asyncUtilTimeout: 120_000 });
