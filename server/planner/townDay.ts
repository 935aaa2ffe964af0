import { escapeHtml } from './dayTexts';
import type { DayFrame } from './openHours';
import type { PlannedDay } from './plan.types';
import { townRecord, withCountry } from './placeRecord';
import { modeIcons, type Arrival } from './plannedDay';
import { townOf } from './townOf';
import type { PlainTown } from './places.types';
import { english, type TripWords } from './tripWords';

/** A day in a town that the guide has no places for. It invents none and says what it can. */
export function townDay(
  place: { type: 'town'; town: PlainTown },
  day: DayFrame,
  index: number,
  days: number,
  arrival: Arrival | null,
  words: TripWords,
): PlannedDay {
  const { town } = place;
  const { country } = townOf({ place });
  const centre = townRecord(town, country);
  const isFirst = index === 0 || arrival !== null;
  const stops = [...(arrival?.hubs ?? []), centre];
  const mode = arrival?.journey.mode ?? 'walking';
  const name = (inWords: TripWords) =>
    isFirst
      ? inWords.say('arrival', { place: town.name })
      : inWords.say('day_number', { place: town.name, number: index + 1 });
  const summary = (inWords: TripWords) =>
    inWords.say(isFirst ? 'no_guide' : 'free', { place: town.name });
  const texts = isFirst
    ? [
        ...(arrival ? [arrival.text] : []),
        'Start in the centre and walk: it shows you where the streets are busy, and where you would like to eat.',
      ]
    : [
        `A day of your own${days > 2 ? ', or one for a place outside the town' : ''}. The tourist office knows what is open today.`,
        'Add places that you find on the map, and the day is arranged around them.',
      ];
  return {
    day_index: index + 1,
    day_number: index + 1,
    date: day.date,
    name: name(words),
    en_name: name(english),
    summary: summary(words),
    en_description: summary(english),
    details: texts.map((text) => `<p>${escapeHtml(text)}</p>`).join(''),
    trip_region: withCountry(town.name, country),
    destinations: stops,
    stops_count: stops.length,
    transportation_mode: mode,
    transportation_mode_icon: modeIcons[mode],
    location_to_start: stops[0]!,
    location_for_sleep: centre,
    stay: { kind: 'area', name: town.name, located: true, place_key: centre.stop_key },
    route_point: { ...centre, icon_name: 'city', leg_transportation_mode: mode },
  };
}
