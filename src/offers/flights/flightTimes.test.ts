/*
 * Checks how durations, clock times, day differences and waits are read from the texts of a
 * flight. Times appear with and without offsets because they are compared differently: with
 * offsets as moments, without them only at one place.
 */
import type { FlightItinerary } from '@/records/flightOffer';

import { clockAt, daysLater, durationMinutes, flightParts } from './flightTimes';

const stop = (iataCode: string, at: string) => ({ iataCode, at });

// "P1DT2H" is 1440 + 120 = 1560. "PT" fits the pattern but holds no number, and weeks are not in
// the pattern, so both give null.
test.each([
  ['PT2H30M', 150],
  ['P1DT2H', 1560],
  ['P2D', 2880],
  ['PT45M', 45],
  ['PT', null],
  ['P1W', null],
  ['soon', null],
])('%s lasts %s minutes', (duration, minutes) => {
  expect(durationMinutes(duration)).toBe(minutes);
});

test('clock and date are those of the airport, whatever offset stands behind them', () => {
  const late = stop('LAX', '2027-03-05T23:40:00-08:00');
  expect(clockAt(late)).toBe('23:40');
  // Only the written dates count, from the 5th to the 6th; the offsets play no part.
  expect(daysLater(late, stop('JFK', '2027-03-06T07:55:00-05:00'))).toBe(1);
  expect(daysLater(stop('AKL', '2027-03-05T21:00'), stop('HNL', '2027-03-05T06:00'))).toBe(0);
  expect(daysLater(stop('NRT', '2027-03-05T00:30'), stop('HNL', '2027-03-04T12:30'))).toBe(-1);
});

/** From A to B, and on from there after a wait. */
const through = (arrives: string, leaves: string, next = 'B'): FlightItinerary => ({
  duration: '',
  segments: [
    {
      carrierCode: 'TP',
      number: '1',
      departure: stop('A', '2027-03-27T10:00'),
      arrival: stop('B', arrives),
      duration: '',
    },
    {
      carrierCode: 'TP',
      number: '2',
      departure: stop(next, leaves),
      arrival: stop('C', '2027-03-28T23:00'),
      duration: 'PT1H',
    },
  ],
});

// The limit itself is long, one minute less is not. Over the clock change the times are 00:00 and
// 02:00 in UTC, hence 120 minutes where the clocks on the wall differ by 180. An unreadable time
// gives null, which counts as not long.
test.each([
  ['just long', '2027-03-27T12:00', '2027-03-27T16:00', 240, true],
  ['just not long', '2027-03-27T12:00', '2027-03-27T15:59', 239, false],
  [
    'over a clock change, with offsets',
    '2027-03-28T01:00+01:00',
    '2027-03-28T04:00+02:00',
    120,
    false,
  ],
  ['unreadable', 'soon', '2027-03-27T16:00', null, false],
])('a wait that is %s', (_, arrives, leaves, minutes, isLong) => {
  expect(flightParts(through(arrives, leaves))[0].wait).toEqual({
    airports: ['B'],
    minutes,
    isLong,
  });
});

test('times of two places are only compared with offsets, and a change of airports is named', () => {
  // The first flight has no duration, and its ends lie at two places without offsets, so its
  // minutes stay null.
  const [first] = flightParts(through('2027-03-27T12:00', '2027-03-27T16:00', 'D'));
  expect(first).toMatchObject({ minutes: null, wait: { airports: ['B', 'D'] } });
});
