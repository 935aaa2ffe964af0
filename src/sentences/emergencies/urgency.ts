import { lately } from '../lately';
import { soundsLike } from '../learned/soundsLike';
import { soundsOf } from '../learned/soundsOf';
import { regionNames } from '../looksNamed';
import { LEFT_OUT } from '../marks';
import { phraseBook } from '../phrases';
import { leaveOut, LONGEST_READ, plainRequest } from '../plainRequest';
import places from './places.json';
import { weights } from './urgency.json';

const where = phraseBook(places)(places.where);

/**
 * What is heard of a request, wherever it happens. Most who name a museum or a town only want to go
 * there, which would calm "We lost our son at the museum", too.
 */
export function soundsOfUrgency(request: string): number[] {
  const { text } = leaveOut(plainRequest(request.trim().slice(0, LONGEST_READ)), where, LEFT_OUT);
  return soundsOf(text.replace(regionNames(), LEFT_OUT));
}

/**
 * How urgent a request sounds, as learned from `examples`: above 0 more like the calls for help among
 * them, below 0 more like what travellers say on an ordinary day.
 */
export const urgencyOf = lately((request: string): number =>
  soundsLike(soundsOfUrgency(request), weights),
);
