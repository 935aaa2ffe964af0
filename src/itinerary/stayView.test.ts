import type { DayItinerary } from '@/records/trip';

import type { DayStay } from '@/trips/facts/dayStay';
import { routeTexts } from './routeTexts';
import { stayTexts } from './stayTexts';
import { daySleepTitle, stayView } from './stayView';

test.each<[DayStay, string, string, string[]]>([
  [{ kind: 'area' }, 'Find a place to sleep in Baixa', '', ['add_my_hotel', 'find_hotels_here']],
  [
    { kind: 'area', located: false },
    'No place to sleep found yet near Baixa',
    '',
    ['add_my_hotel', 'find_hotels_here'],
  ],
  [{ kind: 'pinned' }, 'Baixa', '', []],
  [
    { source: 'booking', confirmation_number: 'X7' },
    'Baixa',
    'Booked · X7',
    ['view_booking', 'change'],
  ],
  [{ source: 'document' }, 'Baixa', 'Your hotel', ['track_price', 'change']],
  [{ source: 'suggested' }, 'Baixa', 'Suggested', ['use_my_own_hotel']],
  [
    { source: 'suggested', alternatives: ['B'] },
    'Baixa',
    'Suggested',
    ['use_my_own_hotel', 'other_options'],
  ],
  [{ source: 'constructor' }, 'Baixa', '', ['track_price', 'change']],
  [{ source: 'owner' }, 'Baixa', '', ['track_price', 'change']],
])('what is shown of a stay: %j', (stay, row, chip, actions) => {
  const view = stayView(stay, { t: stayTexts.t, placeLine: 'Baixa', nights: { from: 2, to: 3 } })!;
  expect(view.rowSubtitle).toBe(row);
  expect(view.chip ? stayTexts.t(view.chip.key, view.chip.parameters) : '').toBe(chip);
  expect(view.actions.map(({ id }) => id)).toEqual(actions);
  expect(view.subtitle).toContain('Nights 2–3');
});

test.each<[Partial<DayItinerary>, string]>([
  [{}, 'Alfama'],
  [{ stay: { kind: 'hotel', name: 'Mundial' } }, 'Alfama and sleep at Mundial'],
  [
    { stay: { kind: 'pinned', name: 'Tent' }, location_for_sleep: 'Sintra' },
    'Alfama and stop at Sintra',
  ],
  [{ location_for_sleep: { name: 'Ritz', en_types: ['hotel'] } }, 'Alfama and sleep at Ritz'],
  [
    { location_for_sleep: { place_name: 'Porto', types: ['locality'] } },
    'Alfama and stop at Porto',
  ],
])("a day's title tells where it ends: %j", (day, title) => {
  expect(daySleepTitle(routeTexts.t, 'Alfama', { id: 1, ...day })).toBe(title);
});
