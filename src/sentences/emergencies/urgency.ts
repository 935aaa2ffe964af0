import { lately } from '../lately';
import { soundsLike } from '../learned/soundsLike';
import { soundsOf } from '../learned/soundsOf';
import { regionNames } from '../looksNamed';
import { phraseBook } from '../phrases';
import { leaveOut, LONGEST_READ, plainRequest } from '../plainRequest';
import places from './places.json';
import { weights } from './urgency.json';

const where = phraseBook(places)(places.where);
const read = (request: string) => plainRequest(request.trim().slice(0, LONGEST_READ));

/**
 * What is heard of a request, wherever it happens. Most who name a museum only want to go there, which
 * would calm "We lost our son at the museum", too.
 */
export const soundsOfUrgency = (request: string): number[] =>
  soundsOf(leaveOut(read(request), where, '').text);

/**
 * How urgent a request sounds, as learned from `examples`: above 0 more like the calls for help among
 * them, below 0 more like what travellers say on an ordinary day.
 */
export const urgencyOf = lately((request: string): number =>
  soundsLike(soundsOfUrgency(request), weights),
);

/** The same, whichever town it happens in: "in Barcelona" would calm "My wife was robbed". */
export const urgencyAnywhere = (request: string): number =>
  Math.max(urgencyOf(request), urgencyOf(read(request).text.replace(regionNames(), '')));
