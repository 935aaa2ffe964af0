/*
 * Checks the first search dates against a fixed today, 2027-03-27.
 */
import { resolveInitialStayDates } from './stayDates';

// In the third row 4 nights are over and move to the 27th, which ends them on the 31st. The fourth
// has 0 nights and gets one.
test.each([
  ['2027-03-28', '2027-03-31', '2027-03-28', '2027-03-31'],
  ['2027-03-25', '2027-03-28', '2027-03-27', '2027-03-28'],
  ['2027-03-01', '2027-03-05', '2027-03-27', '2027-03-31'],
  ['2027-03-01', '2027-03-01', '2027-03-27', '2027-03-28'],
  ['2027-04-01', null, '2027-04-01', '2027-04-02'],
  [null, '2027-04-01', '', ''],
])('a stay from %s to %s is looked for from %s to %s', (from, to, first, last) =>
  expect(resolveInitialStayDates(from, to, '2027-03-27')).toEqual({
    check_in_date: first,
    check_out_date: last,
  }),
);
