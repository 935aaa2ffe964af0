/** Trains, "5:30 PM 12 May" (but not "AM 0107"), "DE 2027", and the planes themselves: "A320" */
const others =
  '(?:IC|EC|RE|RB|NJ) ?\\d|[AP]M ?\\d\\d?(?!\\d)|DE 20\\d\\d|(?:A3(?:18|19|2[01]|30|[458]0)|B7[3-8]\\d|E1[79][05])(?!\\d)';
const number = new RegExp(
  `(?<![\\p{L}\\d])(?!${others})(?:([A-Z]{2})(\\d)|([A-Z]{2}|[A-Z]\\d|\\d[A-Z]|EZY|EJU) ?(\\d{2,4}))(?![\\p{L}\\d:])`,
  'gu',
);

/** The numbers of flights in a text, each as "TP 1352". */
export const flightNumbersIn = (text: string): string[] => [
  ...new Set(
    [...text.matchAll(number)].map(([, short, digit, airline, digits]) =>
      [short ?? airline, digit ?? digits].join(' '),
    ),
  ),
];

export const withoutFlightNumbers = (text: string): string => text.replace(number, ' ');
