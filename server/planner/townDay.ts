import { escapeHtml } from './dayTexts';
import { ownNight } from './nightRecord';
import type { DayFrame } from './openHours';
import { ownPlace } from './ownPlan/ownPlace';
import type { OwnDay } from './ownPlan/ownPlan.types';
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
  own?: OwnDay,
): PlannedDay {
  const { town } = place;
  const { country } = townOf({ place });
  const centre = townRecord(town, country);
  const isFirst = index === 0 || arrival !== null;
  const ownNames = (own?.stops ?? []).flatMap((stop) =>
    stop.place.type === 'own' ? [stop.place.name] : [],
  );
  const ownStops = ownNames.map((each) => ownPlace(each, place));
  const stops = [...(arrival?.hubs ?? []), ...ownStops, centre];
  const mode = arrival?.journey.mode ?? 'walking';
  const name = (inWords: TripWords) =>
    isFirst
      ? inWords.say('arrival', { place: town.name })
      : inWords.say('day_number', { place: town.name, number: index + 1 });
  const summary = (inWords: TripWords) =>
    ownNames.length > 0
      ? inWords.say('sentence', { text: inWords.list(ownNames) })
      : inWords.say(isFirst ? 'no_guide' : 'free', { place: town.name });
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
    name: own?.title || name(words),
    en_name: own?.title || name(english),
    summary: summary(words),
    en_description: summary(english),
    details: [...(own?.notes ?? []), ...texts].map((text) => `<p>${escapeHtml(text)}</p>`).join(''),
    trip_region: withCountry(town.name, country),
    destinations: stops,
    stops_count: stops.length,
    transportation_mode: mode,
    transportation_mode_icon: modeIcons[mode],
    location_to_start: stops[0]!,
    location_for_sleep: centre,
    stay: own?.hotel
      ? ownNight(own.hotel)
      : { kind: 'area', name: town.name, located: true, place_key: centre.stop_key },
    route_point: { ...centre, icon_name: 'city', leg_transportation_mode: mode },
  };
}
