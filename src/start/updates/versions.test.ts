import { compareVersions, isVersionBelow, shouldForceUpdate } from './versions';

test.each([
  ['1.2', '1.2.0', 0],
  ['1.10', '1.9', 1],
  ['1.9', '1.10', -1],
  ['1.2.3-beta', '1.2.3', 0],
])('%s compared with %s', (a, b, answer) => expect(compareVersions(a, b)).toBe(answer));

test.each([
  ['1.4.9', '1.5', true],
  ['1.5', '1.5.0', false],
  ['2.0', '1.99', false],
  [' 1.0 ', '1.1', true],
  ['1.2.3-beta', '2.0', false],
  ['1..2', '2.0', false],
  [undefined, '2.0', false],
  ['1.0', '', false],
])('%s is below %s: %s', (version, minimum, answer) =>
  expect(isVersionBelow(version, minimum)).toBe(answer),
);

test('a minimum holds over the order to update', () => {
  expect(shouldForceUpdate({ force_update: true, min_supported_version: '1.0' }, '1.2')).toBe(
    false,
  );
  expect(shouldForceUpdate({ force_update: true }, undefined)).toBe(true);
  expect(shouldForceUpdate({}, '1.0')).toBe(false);
});
