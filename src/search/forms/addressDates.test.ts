import { datesInAddress } from './addressDates';

test.each([
  ['days to come', '2027-03-05', '2027-03-08', '2027-03-05', '2027-03-08'],
  ['one day', '2027-03-01', undefined, '2027-03-01', ''],
  ['days that have begun', '2027-02-25', '2027-03-02', '2027-03-01', '2027-03-02'],
  ['days that are over', '2026-03-05', '2026-03-08', '', ''],
  ['an end before the start', '2027-03-05', '2027-03-02', '2027-03-05', ''],
  ['no dates', 'tomorrow', 'soon', '', ''],
])('a form opened with %s', (_, startDate, endDate, start, end) => {
  expect(datesInAddress({ startDate, endDate }, '2027-03-01')).toEqual({ start, end });
});
