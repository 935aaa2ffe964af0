/*
 * Checks which answers about a place are kept and when the backend is asked again. The table loads
 * the same stop twice and counts the requests: one means that the first answer was kept, two that
 * it did not spare another. The last test puts a scripted answer in place of the trip's saved copy
 * and lets no request go out.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import type { DestinationDetails } from '@/records/destination';
import type { TripStop } from '@/records/trip';

import { loadDetails } from './loadDetails';
import { tripCache } from './tripCache';

const stop = (id: number, more: Partial<TripStop> = {}) => ({ id, place_id: `p${id}`, ...more });
const path = (id: number) => `GET /destinations/${id}/details.json`;
const trip = { id: 5, type: 'user_trip' } as const;

beforeEach(() => jest.spyOn(console, 'warn').mockImplementation());

// The numbers are the stop's id and the requests expected for two loads. The ids differ so that
// what one case keeps cannot answer another.
test.each<[string, number, readonly [number, object?], number, DestinationDetails | null]>([
  ['kept', 1, [200, { history: 'Old' }], 1, { history: 'Old' }],
  [
    'asked for again while its translation is under way',
    2,
    [200, { history: 'Old', translation_pending: true }],
    2,
    { history: 'Old' },
  ],
  ['asked for again while it has no text', 3, [200, { rating: 4 }], 2, { rating: 4 }],
  ['nothing without anything to show', 4, [200, { timezone: 'UTC', open_hours: 'Mo' }], 2, null],
  ['nothing where there is none', 5, [404, {}], 2, null],
  ['nothing when the backend fails', 6, [500, {}], 2, null],
])('the answer for a place is %s', async (_, id, answer, asked, expected) => {
  const backend = scriptBackend({ [path(id)]: [answer, answer] });
  expect([await loadDetails(stop(id), {}), await loadDetails(stop(id), {})]).toEqual([
    expected,
    expected,
  ]);
  expect(backend.calls).toHaveLength(asked);
});

test('own places and those without details are never asked for', async () => {
  const backend = scriptBackend();
  for (const more of [{ stop_key: 'c:7' }, { has_details: false }, { place_id: '' }])
    expect(await loadDetails(stop(7, more), {})).toBeNull();
  expect(backend.calls).toEqual([]);
});

test('a saved trip tells of its places without a network', async () => {
  const backend = scriptBackend();
  const saved = { parsed_open_hours: { has_hours: true } };
  const read = jest.spyOn(tripCache, 'getDestinationDetails').mockResolvedValue(saved);
  expect(await loadDetails(stop(8), { trip, offline: true })).toBe(saved);
  expect(read).toHaveBeenCalledWith(trip, 8);
  // With nothing saved, offline falls back to what was kept for the place; there is nothing for 8,
  // so the answer is null without a request.
  read.mockResolvedValue(null);
  expect(await loadDetails(stop(8), { trip, offline: true })).toBeNull();
  expect(backend.calls).toEqual([]);
});
