import type { Area, Sight } from './places.types';

const climbs = ['castle', 'viewpoint', 'mountain', 'waterfall'];
const highNames = /\b(?:hill|steps|lookout|ridges|terrace)\b/i;
const steep =
  /\bsteep (?:cobbled|lanes|old|side|steps|street|streets|tower)\b|\bhill(?:top|side|y)\b|\bhill quarters|\b(?:on a|on the|highest|top of the|up a wooded) hill\b|\b\d+ steps\b|\bstone steps\b|\b(?:of|with) stairs\b|\bstairway\b|\bclimb the\b/i;

export const mentionsStairs = (text: string) =>
  /\b(?:stairs?|stairway|staircases?|steps|climb\w*|steep\w*|uphill|up the hill|tram 28)\b/i.test(
    text,
  );

/** Whether a place is for people who can climb: castles, lookouts, and what the guide calls steep. */
export const needsClimbing = (place: Sight | Area): boolean =>
  !('step_free' in place) &&
  (('kind' in place && climbs.includes(place.kind)) ||
    highNames.test(place.name) ||
    steep.test(place.summary));

/** Whether one pays to look down from it, and there is little to see from below. */
export const isHighUp = ({ kind, price, name }: Sight): boolean =>
  ['viewpoint', 'mountain'].includes(kind) && price > 0 && !name.includes(' and ');
