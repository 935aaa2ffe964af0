/*
 * Works out the texts that a poster shows by default, in the language of the caller. The stored
 * days are first told in that language, and everything else is drawn from the told days: route
 * chains, sections, stops and the locator. A day gets a shorter way of its own through `ofDay`,
 * and a trip is put together in `posterDefaults`.
 */
import type { PosterLanguage } from '../../src/posters/posterWords';
import type { TripSummaryDefaults, TripSummaryLocator } from '../../src/records/tripSummary';
import type { Scope } from '../art/journeys';
import type { Call } from '../core/backend';
import { wordsFor } from '../core/caller';
import type { TripWords } from '../planner/words/tripWords';
import { tellingOf } from '../trips/day/dayTitle';
import { tellDay, type ToldDay } from '../trips/day/tellDay';
import { nameFor } from '../trips/nameFor';
import { listed, regionParts } from '../trips/regionFor';
import { sharingOf } from '../trips/sharing';
import { tripsOf, type StoredTrip } from '../trips/trips';
import { hotelOfDay, pickOf, sightsOfDay, stopsOfDay } from './dayPicks';
import { sayOnPoster } from './posterTexts';
import { daysLabel, legsOf, routeOf, sectionsOf } from './sections';

/**
 * Midnight in UTC goes with the UTC time zone of the format in `datesOf`. Both are needed, or a
 * server west of Greenwich would write the day before.
 */
const utc = (date: string) => new Date(`${date}T00:00:00Z`);

function datesOf({ from_date, to_date }: StoredTrip['record'], language: string): string {
  if (!from_date || !to_date) return '';
  const format = new Intl.DateTimeFormat(language, {
    day: 'numeric',
    month: 'long',
    year: 'numeric',
    timeZone: 'UTC',
    numberingSystem: 'latn',
  });
  // A range that starts and ends on the same day is written as a single date, which `ofDay` relies
  // on.
  return format.formatRange(utc(from_date), utc(to_date));
}

/**
 * Splits the region into a main name and the area around it. For a trip in Italy, the parts Rome
 * and Italy give Rome as region and Italy as area. If the first part is itself the name of one of
 * the trip's countries, all parts go into the region and the area is null.
 */
function locatorOf(
  region: string | null | undefined,
  days: ToldDay[],
  words: TripWords,
  countries: string[] = [],
): TripSummaryLocator {
  const parts = regionParts(region, countries, words);
  // A trip through several towns may name only its countries.
  const isTown = !countries.some((code) => words.country(code) === parts[0]);
  // Days without a hotel add nothing, and the same name on several days counts once. The pin is
  // set only if exactly one name is left, so a trip with two hotels has none.
  const hotels = new Set(days.flatMap((day) => hotelOfDay(day) ?? []));
  return {
    region: listed(isTown ? parts.slice(0, 1) : parts, words) || null,
    area: (isTown && listed(parts.slice(1), words)) || null,
    sleep_pin: hotels.size === 1 ? [...hotels][0] : null,
  };
}

/**
 * Empty names are dropped, so `parts` may be shorter than `names`, and may be empty.
 */
const chainOf = (day: ToldDay, names: (string | null | undefined)[], label: string) => ({
  day_index: day.record.day_index,
  short_label: label,
  parts: names.filter((name) => !!name) as string[],
  transportation_mode_icon: day.record.transportation_mode_icon,
});

/**
 * Takes all stops of the day except way points, so restaurants and cafés are in. The chains of a
 * whole trip use `sightsOfDay` instead, which leaves those out where a day has other sights.
 */
function ofDay(day: ToldDay, words: TripWords, countries: string[]): TripSummaryDefaults {
  const language = words.language as PosterLanguage;
  const { name, date, day_index, trip_region } = day.record;
  const stops = stopsOfDay(day);
  const label = daysLabel([day], language);
  // The cast holds because `datesOf` reads nothing but the two dates. A day without a date leaves
  // `when` empty, and the filter below drops it with its dot.
  const when =
    date && datesOf({ from_date: date, to_date: date } as StoredTrip['record'], language);
  return {
    title: name,
    highlights: [label, when].filter(Boolean).join(' · '),
    reasons: sayOnPoster(language, 'day_reasons'),
    day_route_chain: [
      chainOf(
        day,
        stops.map((stop) => stop.name),
        label,
      ),
    ],
    locator: locatorOf(trip_region, [day], words, countries),
    sections: [
      {
        section_number: 1,
        title: name,
        days_label: label,
        optional_experiences: [],
        day_picks: stops.map((stop) => pickOf(day, stop)),
      },
    ],
    stops: stops.map((stop) => ({ label: stop.name, day_index, transportation_mode_icon: null })),
  };
}

/** What the posters of a trip or a day say before the traveller has written anything. */
export function posterDefaults(call: Call, { tripId, day }: Scope): TripSummaryDefaults {
  const words = wordsFor(call);
  const language = words.language as PosterLanguage;
  const trips = tripsOf(call.get('backend'));
  // The trip has to exist, as nothing here checks for it.
  const trip = trips.get(tripId)!;
  const countries = trip.record.country_codes ?? [];
  const telling = tellingOf(trip, words);
  // Returns before the other days are told, as a day's poster needs none of them.
  if (day) return ofDay(tellDay(day, telling), words, countries);
  const days = trips.days(tripId).map((one) => tellDay(one, telling));
  // Each town counts once, in the order of the first visit: legs in Rome, Florence and Rome again
  // give Rome and Florence. A single town isn't listed in the highlights.
  const towns = [...new Set(legsOf(days, words).map(({ town }) => town))];
  const { is_public, shareable_url: path } = sharingOf(trip);
  return {
    title: nameFor(trip, words),
    highlights: [datesOf(trip.record, language), towns.length > 1 && words.list(towns)]
      .filter(Boolean)
      .join(' · '),
    reasons: sayOnPoster(language, 'trip_reasons'),
    day_route_chain: days.map((one) =>
      chainOf(
        one,
        sightsOfDay(one).map((stop) => stop.name),
        daysLabel([one], language),
      ),
    ),
    locator: locatorOf(trip.record.region, days, words, countries),
    sections: sectionsOf(days, words),
    stops: routeOf(days, words),
    // The old link of a trip that is private now opens nothing.
    shareable_url: is_public && path ? new URL(path, call.req.url).href : null,
  };
}
