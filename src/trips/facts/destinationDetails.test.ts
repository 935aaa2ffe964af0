import { hasDetails } from './destinationDetails';

test.each([
  [{ open_hours: 'Mo', timezone: 'UTC', parsed_open_hours: { has_hours: false } }, false],
  [{ parsed_open_hours: { has_hours: true } }, true],
  [{ rating: 4.5 }, true],
  [{ history: ' ' }, false],
  [{ history: 'Old' }, true],
  [null, false],
])('%j has something to show: %s', (details, shown) => {
  expect(hasDetails(details)).toBe(shown);
});
