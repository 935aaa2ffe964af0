import { dayDots } from './dayDots';

/** Days by their number; the current one in brackets, small dots with a quote, gaps as "…". */
const read = (current: number, total: number) =>
  dayDots(current - 1, total)
    .map(({ day, size }) => {
      if (day === null) return '…';
      const number = day + 1;
      return { current: `(${number})`, normal: `${number}`, small: `${number}'` }[size];
    })
    .join(' ');

test.each([
  [1, 1, '(1)'],
  [4, 7, '1 2 3 (4) 5 6 7'],
  [1, 8, "(1) 2 … 7' 8'"],
  [10, 10, "1' 2' … 9 (10)"],
  [8, 10, "1' 2' … 7 (8) 9 10'"],
  // A gap of a single day shows that day.
  [5, 12, "1' 2' 3' 4 (5) 6 … 11' 12'"],
])('day %i of %i', (current, total, dots) => expect(read(current, total)).toBe(dots));
