import type { DayItinerary } from '@/records/trip';
import type { TextParameters } from '@/core/texts/texts';
import { isLodging, sleepPlaceNameOf } from '@/trips/facts/sleepPlace';

import { isAtSeaDay } from '@/trips/facts/daysAtSea';
import { type DayStay, stayOf, type StayNights } from '@/trips/facts/dayStay';
import type { RouteTextKey } from './routeTexts';
import type { StayTextKey } from './stayTexts';

type Translate<K> = (key: K, parameters?: TextParameters) => string;

export interface StayChip {
  key: StayTextKey;
  parameters?: TextParameters;
}

export type StayActionId =
  | 'add_my_hotel'
  | 'find_hotels_here'
  | 'view_booking'
  | 'change'
  | 'track_price'
  | 'use_my_own_hotel'
  | 'other_options';

export interface StayAction {
  id: StayActionId;
  style: 'primary' | 'outline' | 'link';
  label: string;
}

export interface StayView {
  kind: DayStay['kind'];
  name: DayStay['name'];
  located: boolean;
  source: string | null;
  chip: StayChip | null;
  /** Under the name in a list of stops. */
  rowSubtitle: string;
  /** Under the name on the card of the stay. */
  subtitle: string;
  actions: StayAction[];
}

export function nightsText(t: Translate<StayTextKey>, nights: StayNights | null): string {
  if (!nights) return '';
  const { from, to } = nights;
  return from === to ? t('stay.night_one', { number: from }) : t('stay.nights_range', { from, to });
}

/** Where the stay comes from, in a word or two. */
export function stayChip(stay: DayStay | null | undefined): StayChip | null {
  const number = stay?.confirmation_number;
  switch (stay?.source) {
    case 'booking':
      return number
        ? { key: 'stay.booked_number', parameters: { number } }
        : { key: 'stay.booked' };
    case 'traveler':
    case 'document':
      return { key: 'stay.your_hotel' };
    case 'suggested':
      return { key: 'stay.suggested' };
    default:
      return null;
  }
}

interface Words {
  /** Without one, the nights alone are named. */
  subtitle: StayTextKey | null;
  actions: [StayActionId, StayAction['style']][];
}

const HOTEL: Words = {
  subtitle: 'stay.hotel_sub',
  actions: [
    ['track_price', 'outline'],
    ['change', 'link'],
  ],
};

const BY_SOURCE: Record<string, Words> = {
  booking: {
    subtitle: 'stay.booked_sub',
    actions: [
      ['view_booking', 'outline'],
      ['change', 'link'],
    ],
  },
  traveler: { ...HOTEL, subtitle: 'stay.own_sub' },
  document: { ...HOTEL, subtitle: 'stay.own_document_sub' },
  owner: { ...HOTEL, subtitle: null },
  suggested: {
    subtitle: 'stay.suggested_sub',
    actions: [
      ['use_my_own_hotel', 'outline'],
      ['other_options', 'link'],
    ],
  },
};

interface StayViewOptions {
  t: Translate<StayTextKey>;
  nights?: StayNights | null;
  /** The last stop before the night, for an area without a position. */
  lastStopName?: string | null;
  /** The stay's address or part of town. */
  placeLine?: string | null;
}

/** What is shown of a stay, and what the traveller can do about it. */
export function stayView(
  stay: DayStay | null | undefined,
  { t, nights = null, lastStopName, placeLine }: StayViewOptions,
): StayView | null {
  if (!stay) return null;
  const located = stay.located !== false;
  const nightsLine = nightsText(t, nights);
  const options = stay.alternatives?.length ?? 0;
  const action = ([id, style]: Words['actions'][number]): StayAction => {
    if (id !== 'other_options') return { id, style, label: t(`stay.${id}`) };
    return { id, style, label: t('stay.other_options', { count: options }) };
  };
  const view = {
    kind: stay.kind,
    name: stay.name,
    located,
    source: stay.source || null,
    chip: stayChip(stay),
  };

  if (stay.kind === 'area') {
    const row = located ? 'stay.area_row' : 'stay.not_found_row';
    return {
      ...view,
      rowSubtitle: placeLine ? t(row, { place: placeLine }) : t(`${row}_short`),
      subtitle: located
        ? t('stay.area_sub', { nights: nightsLine })
        : lastStopName
          ? t('stay.area_not_found_sub', { nights: nightsLine, last: lastStopName })
          : nightsLine,
      actions: [action(['add_my_hotel', 'primary']), action(['find_hotels_here', 'outline'])],
    };
  }
  const rowSubtitle = placeLine ?? '';
  if (stay.kind === 'pinned') return { ...view, rowSubtitle, subtitle: nightsLine, actions: [] };

  const source = stay.source ?? '';
  const words = Object.hasOwn(BY_SOURCE, source) ? BY_SOURCE[source] : HOTEL;
  return {
    ...view,
    rowSubtitle,
    subtitle: words.subtitle ? t(words.subtitle, { nights: nightsLine }) : nightsLine,
    actions: words.actions.filter(([id]) => id !== 'other_options' || options > 0).map(action),
  };
}

interface NightPlace {
  name: string;
  /** A bed, as opposed to a town where the day ends. */
  sleeps: boolean;
}

/** Where the day ends, as far as its record says. */
export function nightPlaceOf(day: DayItinerary | null | undefined): NightPlace | null {
  if (day && isAtSeaDay(day)) return null;
  const stay = stayOf(day);
  if (stay?.name && (stay.kind === 'area' || stay.kind === 'hotel'))
    return { name: stay.name, sleeps: true };
  const place = day?.location_for_sleep;
  const name = sleepPlaceNameOf(place) ?? (typeof place === 'object' ? place?.place_name : null);
  return name ? { name, sleeps: isLodging(place) } : null;
}

/** "Alfama and the castle and sleep at Hotel Mundial". */
export function daySleepTitle(
  t: Translate<RouteTextKey>,
  title: string,
  day: DayItinerary | null | undefined,
): string {
  const night = nightPlaceOf(day);
  if (!night) return title;
  const key = night.sleeps ? 'trip.day_title_sleep_at' : 'trip.day_title_stop_at';
  return t(key, { day_title: title, location: night.name });
}
