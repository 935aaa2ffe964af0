/*
 * Checks the rules around posters with small made-up records: which poster counts, what a box
 * holds, what a poster costs, how refusals and signatures are judged, which stars change and which
 * styles are offered. These tests compare what plain functions return; only the last one scripts a
 * backend, since choosing a style sends a request.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import type { TripSummaryImage } from '@/records/tripSummary';

import { pickChanges, type PickRow } from './dayPicks';
import { areaText, dayStops, partsFromString, writeArea } from './posterAreas';
import {
  costHint,
  mergePosters,
  posterFor,
  refusalKey,
  signatureProblem,
  styleStatus,
} from './posterRules';
import { chooseMapStyle, choicesIn } from './styleChoices';

const poster = (id: number, style: string | null = null, status = 'completed') =>
  ({ id, variant: 'itinerary_map', style, status }) as TripSummaryImage;
const idsOf = (posters: readonly TripSummaryImage[]) => posters.map(({ id }) => id);

test('a poster stands for its variant only in the style that is chosen now', () => {
  // Poster 1 has no style and poster 2 is formal, so each choice below finds another one, and
  // anime finds none. Poster 3 with its empty style replaces poster 1 and leaves 2.
  const held = [poster(1), poster(2, 'formal')];
  expect(posterFor(held, 'itinerary_map', {})?.id).toBe(1);
  expect(posterFor(held, 'itinerary_map', { selected_style: 'formal' })?.id).toBe(2);
  expect(posterFor(held, 'itinerary_map', { selected_style: 'anime' })).toBeNull();
  expect(posterFor(held, 'details_table', {})).toBeNull();
  // No style and an empty one are the same.
  expect(idsOf(mergePosters(held, [poster(3, '')]))).toEqual([2, 3]);
});

test('whoever chose no style has a map all the same once a poster was made over it', () => {
  const preview = { selected_style: null, fallback_style: 'formal' };
  const keyWith = (...posters: TripSummaryImage[]) => styleStatus(preview, posters).key;
  // The fallback counts as selected only once a poster in that same style is finished: a formal
  // one still processing isn't enough, nor is a finished one in anime.
  expect(keyWith(poster(1, 'formal', 'processing'))).toBe('fallback');
  expect(keyWith(poster(1, 'anime'))).toBe('fallback');
  expect(keyWith(poster(1, 'formal'))).toBe('selected');
});

test('a box is read and written without touching another one', () => {
  const defaults = {
    title: 'Lisbon',
    sections: [{ section_number: 1, optional_experiences: ['Fado', 'Surfing'] }],
    day_route_chain: [{ day_index: 2, parts: ['Castle', 'Café → Bar', 'Castle'] }],
  };
  const optional = { key: 'sections', section: 1, kind: 'optional_experiences' } as const;
  expect(areaText(optional, {}, defaults)).toBe('Fado\nSurfing');
  const emptied = writeArea({ sections: { 2: { optional_experiences: 'x' } } }, optional, '');
  // An emptied section must not bring the default text back, while an empty title gives way to the
  // trip's name.
  expect(areaText(optional, emptied, defaults)).toBe('');
  expect(emptied.sections?.[2]).toEqual({ optional_experiences: 'x' });
  expect(areaText({ key: 'title' }, { title: '' }, null, 'My trip')).toBe('My trip');
  expect(partsFromString(' A → B->C → → ')).toEqual(['A', 'B', 'C']);

  // Stops that were removed are offered again, and names may hold an arrow.
  const route = { key: 'day_route_chain', day: 2, parts: [] } as const;
  const one = writeArea({}, route, ['Castle']).day_route_chain?.[2]?.parts ?? [];
  // The route holds Castle twice and one is shown, so only the first is kept. 'Café → Bar' counts
  // as one stop, which makes three and not four.
  expect(dayStops(2, one, defaults).map(({ kept }) => kept)).toEqual([true, false, false]);
  expect(dayStops(2, [], defaults)).toHaveLength(3);
});

// A monthly limit of 0 is treated like no quota, even with 3 remaining. Where both counts are
// given, the effective one decides: 4 remaining with 0 effective is exhausted.
test.each([
  [null, 'cost_hint'],
  [{ monthly_limit: 0, remaining: 3 }, 'cost_hint'],
  [{ monthly_limit: 10, remaining: 4, effective_remaining: 2 }, 'cost_hint_with_remaining'],
  [{ monthly_limit: 10, remaining: 4, effective_remaining: 0 }, 'cost_hint_exhausted'],
])('what a poster costs with %j', (quota, key) => {
  expect(costHint(quota).key).toBe(`trip_summary_generator.${key}`);
});

test('a refusal has its words, whatever the backend sends', () => {
  expect(refusalKey('quota_exceeded')).toMatch('quota_exceeded');
  expect(refusalKey('style_not_in_tier')).toBe('signInReason.styled_map');
  // Plain objects inherit 'constructor', so a bare lookup in a table would find something under
  // it; it must get the generic words like an unknown code, a number or null.
  for (const code of ['constructor', 'new_code', 7, null])
    expect(refusalKey(code)).toMatch('error.generic');
});

test.each([
  ['@maya', null],
  ['x'.repeat(81), 'too_long'],
  ['see HTTPS://x', 'url_not_allowed'],
  ['mine: www.x', 'url_not_allowed'],
  ['www.', null],
])('the signature "%s"', (text, problem) => {
  expect(signatureProblem(text)?.split('.').at(-1) ?? null).toBe(problem);
});

const row = (id: number, creator_recommended?: boolean, also: number[] = []) =>
  ({
    trip_day_destination_id: id,
    trip_day_destination_ids: [id, ...also],
    creator_recommended,
  }) as PickRow;
const rows = [row(1, true), row(2), row(3, false, [30])];

// With none chosen, row 2 gets an explicit false because its flag is unset, while row 3 is false
// already and isn't sent. A stop given as the only one limits the change to itself: 30 is set, and
// row 1 keeps its star.
test.each([
  [
    'another stop',
    2,
    null,
    [
      [1, false],
      [2, true],
    ],
  ],
  ['the same stop', 1, null, []],
  [
    'none',
    null,
    null,
    [
      [1, false],
      [2, false],
    ],
  ],
  ['none for one stop alone', null, 1, [[1, false]]],
  ['one that is merged into another', 3, 30, [[30, true]]],
])('recommending %s', (_, chosen, only, changes) => {
  const sent = pickChanges({ rows, chosen, only }).map(({ id, flag }) => [id, flag]);
  expect(sent).toEqual(changes);
});

test('styles that the account may have are offered with their best picture', () => {
  const map = (aspect_ratio: 'landscape' | 'portrait', image_url: string) =>
    ({ id: 1, style: 'anime', status: 'completed', aspect_ratio, image_url }) as const;
  const answer = {
    available_styles: [{ key: 'new_one' }, { key: 'anime' }, { key: 'vintage', locked: true }],
    styled_maps: [map('landscape', '/wide.png'), map('portrait', '/tall.png')],
  };
  // The locked style is left out, the portrait picture wins over the landscape one, and a style
  // without a map is offered with no picture.
  expect(choicesIn(answer)).toEqual([
    { key: 'anime', picture: '/tall.png' },
    { key: 'new_one', picture: null },
  ]);
});

test('a style is chosen when the backend takes it, also without a word', async () => {
  const path = '/api/mobile/users/1/user_trip_preferences/5';
  // The first request gets a bare 200 and the second a 500, so the same call first resolves and
  // then throws.
  scriptBackend({ [`PATCH ${path}`]: [[200], [500]] });
  await chooseMapStyle({ userId: 1, tripId: 5 }, 'anime');
  await expect(chooseMapStyle({ userId: 1, tripId: 5 }, 'anime')).rejects.toThrow();
});
