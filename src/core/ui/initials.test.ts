import { generateUserInitials } from './initials';

test.each([
  ['Maya de la Cruz', 'MC'],
  ['maya', 'MA'],
  ['李\u3000小龙', '李小'],
  ['é', 'É'],
  [' \u00a0 ', 'Me'],
  [null, 'Me'],
])('%j has the initials %s', (name, initials) => {
  expect(generateUserInitials(name)).toBe(initials);
});
