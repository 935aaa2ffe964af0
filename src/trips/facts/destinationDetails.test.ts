import { hasDetails, hasDetailTexts } from './destinationDetails';

test.each([
  [{ open_hours: 'Mo', timezone: 'UTC', parsed_open_hours: { has_hours: false } }, false, true],
  [{ parsed_open_hours: { has_hours: true } }, true, false],
  [{ rating: 4.5 }, true, false],
  [{ history: ' ' }, false, false],
  [{ history: 'Old' }, true, true],
  [null, false, false],
])('%j has something to show: %s', (details, shown, kept) => {
  expect([hasDetails(details), hasDetailTexts(details)]).toEqual([shown, kept]);
});
