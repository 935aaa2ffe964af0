import { nameMatcher } from '@/sentences/nameMatcher';
import type { TripStop } from '@/records/trip';
import { dayCountOf } from '@/trips/facts/tripDays';
import { stopKindOf } from '@/trips/words/stopKind';
import { stopKindTexts } from '@/trips/words/stopKindTexts';

import {
  cachedDestinations,
  savedDay,
  type SavedPlace,
  type SavedTrip,
} from '../offline/savedTrips';
import { namesOfTown, townOfDay } from './townNames';

/** Arabic writes its article together with the word. */
const withoutArticles = (text: string) =>
  text.replace(/(?<![\u0620-\u06ff])(?:[وفبك]?ال|لل)(?=[\u0620-\u06ff]{2})/g, '');

/** How much of a name somebody has said, from 0 to 1. */
const shareSaid = (name: string | null | undefined, said: string): number =>
  name ? nameMatcher(withoutArticles(name))(said) : 0;

/** "Zoo or aquarium" is a zoo. What may be anything, such as a sight, is no kind that is asked for. */
const TELLING_KIND =
  /museum|castle|theatre|beach|park|animals|viewpoint|shopping|gallery|airport|station|ferry/;
const OR = /\s+(?:or|oder|ou|o|of|de|des|أو|또는|或)\s+|[・或\s]+/u;

function kindsOf(stop: TripStop): string[] {
  const { text } = stopKindOf(stop);
  if (!TELLING_KIND.test(text)) return [];
  return Object.values(stopKindTexts.rows[text])
    .flatMap((kind) => (typeof kind === 'string' ? kind.split(OR) : []))
    .filter((word) => word.length > 2 || /[^\p{Script=Latin}]/u.test(word));
}

/** "Museums" are museums. */
const KIND_SAID = 0.7;
const TOWN_SAID = 0.8;
const NAME_SAID = 0.34;
/** With so much less of its name said, another stop is meant. */
const LESS = 0.6;

/** The towns of a trip. */
function townsOf(trip: SavedTrip): string[] {
  const days = Array.from({ length: dayCountOf(trip.bundle.trip) ?? 0 }, (_, i) =>
    savedDay(trip, i + 1),
  );
  return [...new Set(days.flatMap((day) => (day && townOfDay(day)) || []))];
}

export const townsMentioned = (trip: SavedTrip, said: string): string[] =>
  townsOf(trip).filter((town) =>
    namesOfTown(town).some((name) => shareSaid(name, said) >= TOWN_SAID),
  );

/** The town of a trip that a question names. Where there is only one, it tells nothing. */
export const townMentioned = (trip: SavedTrip, said: string): string | undefined =>
  townsOf(trip).length > 1 ? townsMentioned(trip, said)[0] : undefined;

/** How much of the name of each stop a question has. */
function sharesOf(trip: SavedTrip, question: string): { place: SavedPlace; share: number }[] {
  // "How long in Lisbon?" means no cathedral there.
  const said = townsOf(trip)
    .flatMap(namesOfTown)
    .reduce((rest, town) => rest.replaceAll(town, ' '), withoutArticles(question));
  return (
    cachedDestinations([trip])
      // "Which hotel?" is asked about a night, and no visit.
      .filter(({ stop }) => stopKindOf(stop).text !== 'stop_kind.accommodation')
      .map((place) => {
        const { name, en_name, place_name, other_names } = place.stop;
        const names = [name, en_name, place_name, ...(other_names ?? [])];
        const share = Math.max(...names.map((one) => shareSaid(one, said)));
        const isKind = kindsOf(place.stop).some((kind) => shareSaid(kind, said) >= KIND_SAID);
        return { place, share: isKind ? Math.max(share, NAME_SAID) : share };
      })
  );
}

/** The stops that a question speaks of, by a part of their names or by what they are, in their order. */
export function stopsMentioned(trip: SavedTrip, question: string): SavedPlace[] {
  const scored = sharesOf(trip, question);
  const least = Math.max(NAME_SAID, ...scored.map(({ share }) => share * LESS));
  return scored.filter(({ share }) => share >= least).map(({ place }) => place);
}

/** How surely a question speaks of a trip, from 0 to 1: by one of its towns, or the name of a stop. */
export function surenessOf(trip: SavedTrip, question: string): number {
  if (townsMentioned(trip, question).length) return 1;
  const most = Math.max(0, ...sharesOf(trip, question).map(({ share }) => share));
  return most < NAME_SAID ? 0 : most;
}
