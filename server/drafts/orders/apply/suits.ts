import type { Sight } from '../../../planner/guide/places.types';
import { needsClimbing } from '../../../planner/guide/stairs';
import { isKnownAs, kindsOf } from '../kindsOf';

type Suits = (sight: Sight) => boolean;

/** What the guide tags, and has no kind for. */
const tags: Record<string, string> = {
  family: 'family_friendly',
  culture: 'cultural_sites',
  adventure: 'outdoor_adventures',
  photos: 'photography_spots',
  hidden: 'hidden_gems',
  romantic: 'couples',
};

const isLively = ({ kind, tags: own }: Sight) =>
  /^(?:market|shopping|nightlife|street|stadium|theme_park)$/.test(kind) ||
  own.includes('iconic_sites');
const isStage = ({ kind }: Sight) => kind === 'theatre' || kind === 'nightlife';

/** What plays somewhere, and how the guide speaks of that. */
export const played = {
  fado: /fado/i,
  flamenco: /flamenco/i,
  jazz: /jazz/i,
  tango: /tango/i,
  comedy: /comedy|stand-up/i,
  concert: /concert|philharmon|symphon|orchestra/i,
  puppets: /puppet|marionette/i,
};

/** What somebody wants of a place, whatever that is: "something quieter", "something under a roof". */
const qualities: Record<string, Suits> = {
  quiet: (sight) =>
    !isLively(sight) && ['relaxed_pace', 'hidden_gems'].some((tag) => sight.tags.includes(tag)),
  flat: (sight) => !needsClimbing(sight),
  outing: (sight) => 'travel_minutes' in sight,
  // A palace or a church has paintings as well.
  art: (sight) => isOfKind('museum')(sight) && sight.tags.includes('art_galleries'),
  gallery: ({ kind }) => kind === 'gallery',
  // Where one dances, be it a street of such houses
  club: ({ kind, summary }) =>
    /^(?:nightlife|neighborhood)$/.test(kind) &&
    /\b(?:clubs?|dance floor|dancing)\b/i.test(summary) &&
    !/jazz/i.test(summary),
  indoors: ({ indoor }) => indoor,
  outdoors: ({ indoor }) => !indoor,
  gratis: ({ price }) => price === 0,
  ...Object.fromEntries(
    Object.entries(played).map(([what, told]): [string, Suits] => [
      what,
      (sight) => isStage(sight) && told.test(`${sight.name} ${sight.summary}`),
    ]),
  ),
  football: ({ kind, summary }) => kind === 'stadium' && /football/i.test(summary),
  foodmarket: ({ kind, tags: own }) => kind === 'market' && own.includes('foodie_experiences'),
  music: (sight) =>
    isStage(sight) &&
    /\b(?:concerts?|fado|flamenco|jazz|music|opera)\b/i.test(`${sight.name} ${sight.summary}`),
};

export const isOfKind =
  (kind: string): Suits =>
  (sight) =>
    qualities[kind]?.(sight) ??
    (kindsOf(sight.name, sight.kind).includes(kind) || sight.tags.includes(tags[kind] ?? kind));

/** Where one strolls, also when it is late. */
const isStroll = ({ kind, indoor }: Sight) =>
  !indoor && /^(?:park|garden|street|neighborhood|bridge|square)$/.test(kind);

/** Nobody sits in a garden for less. */
const HALF_AN_HOUR = 30;

/** What can be offered to who asks for something of a kind: many a temple or palace is seen for its garden. */
export const suitsKind =
  (kind: string): Suits =>
  (sight) =>
    kind === 'stop' ||
    isOfKind(kind)(sight) ||
    (isKnownAs(sight.summary, kind) && (kind !== 'garden' || sight.minutes >= HALF_AN_HOUR)) ||
    (kind === 'park' && isOfKind('garden')(sight)) ||
    (kind === 'walk' && isStroll(sight)) ||
    (kind === 'picnic' && suitsKind('park')(sight));

/** Where children want to go, and don't only come along. */
export const isToPlay = ({ kind }: Sight) => /^(?:zoo|aquarium|theme_park|park|beach)$/.test(kind);
export const isForKids = (place: Sight) =>
  isOfKind('family')(place) &&
  (isToPlay(place) ||
    /\b(?:child|children|kids|playgrounds?|puppets?|toddlers?)\b/i.test(
      `${place.summary} ${place.tips ?? ''}`,
    ));

const isToDrink = ({ name, summary }: Sight) =>
  /\b(?:bars?|pubs?|taverns?|cocktails?|beers?|wines?|drinks?)\b/i.test(`${name} ${summary}`);

const HOUR = 60;
/** The same, the best first: a park comes before a palace that has a garden as well. */
export const choicesOf = (kind: string): Suits[] => [
  ...(kind === 'family' ? [isForKids] : []),
  ...(kind === 'photos' ? [isOfKind('viewpoint')] : []),
  ...(kind === 'outdoors' ? [isOfKind('park')] : []),
  // Nobody crosses the river for one.
  ...(kind === 'viewpoint'
    ? [(sight: Sight) => isOfKind(kind)(sight) && sight.minutes <= HOUR]
    : []),
  // A cinema is open at night as well.
  ...(kind === 'bar' ? [(sight: Sight) => isOfKind(kind)(sight) && isToDrink(sight)] : []),
  // Who comes with a cruise ship goes to Alcatraz, which is no cruise itself.
  ...(kind === 'cruise' ? [(sight: Sight) => sight.kind === kind] : []),
  // Who wants to go shopping doesn't mean one bookshop, and a lawn is no park for an afternoon.
  ...(/^(?:shopping|park)$/.test(kind)
    ? [(sight: Sight) => isOfKind(kind)(sight) && sight.minutes >= HOUR]
    : []),
  ...(kind === 'stop' ? [] : [isOfKind(kind)]),
  // "Something by the water" is no museum with a view of it.
  ...(kind === 'river' ? [(sight: Sight) => !sight.indoor && suitsKind(kind)(sight)] : []),
  suitsKind(kind),
];

/** Nobody gives up a palace for another boat. */
export const isOneEnough = (kind: string): boolean =>
  /^(?:cruise|zoo|aquarium|beach|spring|stadium)$/.test(kind);
