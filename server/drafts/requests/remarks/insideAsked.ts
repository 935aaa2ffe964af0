import type { Sight } from '../../../planner/guide/places.types';
import { mentionsStairs, needsClimbing } from '../../../planner/guide/stairs';
import { ofNamed, placesAsked, type Question } from './asked';
import { openAsked, sightsAsked } from './guideAsked';
import type { Reply } from './offer';
import { quoted, textOf } from './quoted';
import { newAsked } from './tips/tipsAsked';

const others = [
  'worth',
  'price',
  'gratis',
  'booking',
  'tickets',
  'children',
  'clothes',
  'tiring',
  'way',
  'when',
  'late',
  'length',
  'about',
  'rideUp',
  'whichDay',
] as const;

const sightsOf = (question: Question): Sight[] => sightsAsked(ofNamed(question));

/** "Can we go inside the palace?", "can we go up the tower?", and not "how much is it to go in?" */
export const isAboutInside = (question: Question): boolean =>
  // "Can you go down the mine with a bad back?"
  (question.is('upstairs') || !question.is('climb')) &&
  (question.is('inside') || question.is('upstairs')) &&
  !others.some(question.is) &&
  sightsOf(question).length === 1;

const open = /^(?:monument|bridge|square|street|neighborhood|viewpoint)$/;
const ofInside =
  /\b(?:inside|interior|state rooms?|go in|get in|let in|enter|entrance|tours?|lift)\b/i;
const ofTop = /\b(?:lifts?|stairs|steps|climb|up the tower|to the top)\b/i;
const isShut = /\b(?:cannot|can't|not) (?:go|get|enter|be entered|visit)\b|\bonly Muslims\b/i;

function wayIn(sight: Sight, isUp: boolean) {
  const text = textOf(sight);
  if (isUp)
    return needsClimbing(sight) || mentionsStairs(text) || ofTop.test(text) ? 'goes_up' : null;
  const isOutside = sight.hours === 'always' && !sight.indoor && open.test(sight.kind);
  return isOutside || isShut.test(text) ? 'seen_outside' : 'goes_inside';
}

/** Whether there is a way in or up, when it is open, and what the guide tells of that. */
export function insideAsked(question: Question): Reply | null {
  const [sight] = sightsOf(question) as [Sight];
  const isUp = question.is('upstairs');
  const way = wayIn(sight, isUp);
  if (!way) return null;
  const known = quoted([sight], (text) => (isUp ? ofTop : ofInside).test(text), question);
  const hours =
    sight.hours === 'always' || way === 'seen_outside' ? null : openAsked(ofNamed(question));
  // "A lift goes up the tower", though the rest is a square
  const isTold = way === 'seen_outside' && known.length > 0;
  const told = [isTold ? [] : question.words.say(way, { places: sight.name }), hours ?? []].flat();
  const isNew = placesAsked(question)[0]?.at === undefined;
  const offer = isNew ? newAsked(question) : null;
  return offer && typeof offer !== 'string'
    ? { ...offer, reply: [...told, offer.reply].join('\n') }
    : [...told, ...known].join('\n');
}
