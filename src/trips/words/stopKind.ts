/*
 * Picks the icon and the text key that stand for a stop. Lodging is asked about first, then
 * isOwnPlace, and only then are the stop's types looked up in one table, so a hotel that also
 * counts as a restaurant stays a hotel. A stop with no type in the table gets the camera. Kinds
 * that several types share are constants, so a change to one reaches all its types.
 */
import type { IconName } from '@/core/ui/Icon';
import type { TripStop } from '@/records/trip';
import { placeTypesOf } from '../facts/placeTypes';
import { isLodging } from '../facts/sleepPlace';
import { isOwnPlace } from '../facts/stopKey';

import type { stopKindTexts } from './stopKindTexts';

interface StopKind {
  icon: IconName;
  text: keyof typeof stopKindTexts.rows;
}

const kind = (icon: IconName, text: StopKind['text']): StopKind => ({ icon, text });
const museum = kind('museum', 'stop_kind.museum');
const worship = kind('church', 'stop_kind.worship');
const castle = kind('castle', 'stop_kind.castle');
const park = kind('park', 'stop_kind.park');
const animals = kind('paw', 'stop_kind.animals');
const shopping = kind('shopping', 'stop_kind.shopping');
const nature = kind('mountain', 'stop_kind.nature');
const theatre = kind('theatre', 'stop_kind.theatre');
const quarter = kind('home', 'stop_kind.quarter');
const sight = kind('camera', 'stop_kind.sight');

const KINDS: Record<string, StopKind> = {
  airport: kind('plane', 'stop_kind.airport'),
  train_station: kind('train', 'stop_kind.station'),
  bus_station: kind('bus', 'stop_kind.bus_station'),
  ferry_terminal: kind('boat', 'stop_kind.ferry'),
  cafe: kind('cafe', 'stop_kind.cafe'),
  bar: kind('bar', 'stop_kind.bar'),
  night_club: kind('bar', 'stop_kind.bar'),
  restaurant: kind('restaurant', 'stop_kind.restaurant'),
  art_gallery: kind('image', 'stop_kind.gallery'),
  museum,
  castle,
  palace: castle,
  church: worship,
  mosque: worship,
  temple: worship,
  synagogue: worship,
  place_of_worship: worship,
  performing_arts_theater: theatre,
  opera_house: theatre,
  beach: kind('beach', 'stop_kind.beach'),
  garden: park,
  park,
  zoo: animals,
  aquarium: animals,
  observation_deck: kind('eye', 'stop_kind.viewpoint'),
  market: shopping,
  shopping_mall: shopping,
  store: shopping,
  natural_feature: nature,
  neighborhood: quarter,
  route: quarter,
};

/** What a stop is, by the first of its types that says something. */
export function stopKindOf(stop: TripStop): StopKind {
  if (isLodging(stop)) return kind('hotel', 'stop_kind.accommodation');
  if (isOwnPlace(stop)) return kind('flag', 'stop_kind.own');
  // The order of the stop's types decides, not that of the table: store before museum gives
  // shopping. Object.hasOwn keeps a type such as "constructor" from matching what every object
  // inherits.
  const known = placeTypesOf(stop).find((type) => Object.hasOwn(KINDS, type));
  return known ? KINDS[known] : sight;
}
