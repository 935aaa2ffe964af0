/*
 * Feeds signs to signTime in the order in which the backend hears of them, and checks which one
 * comes last once they are sorted by the times it gives. The rows mix clocks that are ahead or
 * slow with signs that arrive late and check-ins that end some calls or none.
 */
import { signTime } from './signTime';
import type { Sign } from './watching';

const HOUR = 3_600_000;
const MINUTE = 60_000;
const NOON = Date.parse('2026-05-01T12:00:00Z');

/** What the phone's clock said, and when the backend heard of it, in minutes. */
type Step = [kind: Sign['kind'], said: number, heard: number, ends?: string[]];

/** The key of what counts in the end: the number of its step. */
function standing(steps: readonly Step[]): string {
  const signs: Sign[] = [];
  steps.forEach(([kind, saidAt, heardAt, ends], i) => {
    const [said, heard] = [saidAt, heardAt].map((minute) => NOON + minute * MINUTE);
    const told = { kind, said, heard, ends };
    const time = signTime(told, signs);
    // A sign may be moved back or put at the moment it was heard of, but never into the future.
    expect(time).toBeLessThanOrEqual(told.heard);
    const place = { latitude: 0, longitude: 0, accuracy: null, day: 1 };
    const recorded_at = new Date(time).toISOString();
    const times = { recorded_at, said_at: told.said, heard_at: told.heard };
    signs.push({ client_key: `${i}`, kind, ends, ...place, ...times });
    // ISO times in UTC sort as text. The next step needs them sorted, since signTime reads the
    // earlier signs in their order.
    signs.sort((a, b) => a.recorded_at.localeCompare(b.recorded_at));
  });
  return signs.at(-1)!.client_key;
}

const AHEAD = (3 * HOUR) / MINUTE;

// In the second row the call says 175 minutes before noon, which would put it behind the check-in
// at 0, so it takes the 5 at which it was heard of. In "one ahead, and the call was not" the
// check-in ends nothing, so it goes one millisecond before the call at 5. In "one that ends a call
// heard of late", call 2 is placed at 40 and the check-in that ends it at 41, though it says 10.
test.each<[string, string, Step[]]>([
  [
    'a clock that was ahead',
    '1',
    [
      ['check_in', AHEAD, 0],
      ['sos', 5, 5],
    ],
  ],
  [
    'a clock that is slow',
    '1',
    [
      ['check_in', 0, 0],
      ['sos', 5 - AHEAD, 5],
    ],
  ],
  [
    'an older check-in behind it',
    '0',
    [
      ['sos', 5, 6],
      ['check_in', 0, 7],
    ],
  ],
  [
    'one behind it, both ahead',
    '0',
    [
      ['sos', AHEAD + 5, 6],
      ['check_in', AHEAD, 7],
    ],
  ],
  [
    'one that waited for hours',
    '0',
    [
      ['sos', AHEAD + 5, 6],
      ['check_in', AHEAD, 400, []],
    ],
  ],
  [
    'one ahead, and the call was not',
    '0',
    [
      ['sos', 5, 6],
      ['check_in', AHEAD, 7, []],
    ],
  ],
  [
    'a later check-in',
    '1',
    [
      ['sos', 5, 6],
      ['check_in', 30, 30],
    ],
  ],
  [
    'a later one, the call was ahead',
    '1',
    [
      ['sos', AHEAD, 6],
      ['check_in', 30, 30],
    ],
  ],
  [
    'later ones of a slow clock',
    '3',
    [
      ...([
        ['check_in', 0, 0],
        ['sos', 5 - AHEAD, 5],
      ] as Step[]),
      ...([
        ['check_in', 30 - AHEAD, 30],
        ['check_in', 40 - AHEAD, 40],
      ] as Step[]),
    ],
  ],
  [
    'a later one of a phone that knew of no call',
    '0',
    [
      ['sos', 5, 6],
      ['check_in', 30, 40, []],
    ],
  ],
  [
    'one that ends another call',
    '1',
    [
      ['sos', 5, 6],
      ['sos', 10, 10],
      ['check_in', 30, 40, ['0']],
    ],
  ],
  [
    'one that ends a call heard of late',
    '3',
    [
      ['sos', 20, 20],
      ['check_in', 30, 30, ['0']],
      ['sos', 5, 40],
      ['check_in', 10, 41, ['2']],
    ],
  ],
  [
    'the next one, once the call has ended',
    '2',
    [
      ['sos', 5, 6],
      ['check_in', 30, 30],
      ['check_in', 40, 40, []],
    ],
  ],
  [
    'a call that was taken back',
    '1',
    [
      ['check_in', 0, 0],
      ['check_in', 5, 6, ['gone']],
    ],
  ],
])('%s: sign %s counts', (_, expected, steps) => expect(standing(steps)).toBe(expected));
