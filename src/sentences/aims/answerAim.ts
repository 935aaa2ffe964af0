import type { CommandArgs } from '@/records/voiceCommand';
import { isKnownRegion } from '../looksNamed';
import { GUESSED } from '../steps';
import type { Answer, Asked } from '../steps.types';
import { placeAmong, readTripWish } from '../tripWish';
import { hear, says } from '../understand';
import { aimOf, type Aim } from './aimOf';

const OVERVIEW = 'NavigateToUserTripPreferenceOverview';

/** How certain an aim must be to fill in where no rule knew an answer, and to speak against one that did. */
const [FILLS, CORRECTS] = [0, 1];
const CLEAR = 0.8;

/** "Louvre" alone sounds like what people want to have left out, and asks for nothing yet. */
const ONE_WORD = /^[\p{Script=Latin}\p{Script=Arabic}]+[.!?؟]*$/u;
const CLEAR_WORD = 1.5;

/** The aims that an answer of the rules serves. */
function aimsServed({ command, args }: Answer): Aim[] {
  if (command === 'PlanTrip') return ['trip'];
  if (command === 'ModifyTrip') return ['change'];
  if (args.page === 'documents' || args.page === 'bookings') return ['papers'];
  // A ticket that is sought isn't one's own, and a flight may be all that is wanted of a trip.
  if (command === 'SearchFlights') return ['papers', 'trip'];
  if (/^Search/.test(command) && !args.about) return ['papers'];
  // "When is my flight?" is told from the plan.
  return command === 'WhereAreWeGoing' || args.about ? ['day', 'papers'] : [];
}

/** No rule knew more than that it may be a question. */
const isOpen = ({ command, args }: Answer) =>
  command === 'AnswerQuestion' && !args.about && !args.courtesy;

function tripArgs(text: string, isRegion = isKnownRegion): CommandArgs {
  const heard = hear(text);
  const wish = readTripWish(heard, { isRegion, isPlan: true, isVague: true });
  return wish ?? { query: text, region: placeAmong(heard, isRegion) };
}

const answers: Partial<Record<Aim, (asked: Asked) => Answer>> = {
  trip: ({ text, isRegion }) => ({ command: 'PlanTrip', args: tripArgs(text, isRegion) }),
  change: ({ text }) => ({ command: 'ModifyTrip', args: { wish: text.trim() } }),
  papers: ({ text }) => ({
    command: OVERVIEW,
    args: { page: says('hotel', hear(text).text) ? 'bookings' : 'documents' },
  }),
  day: ({ text }) => ({ command: 'AnswerQuestion', args: { query: text, about: 'plan' } }),
  told: ({ text }) => ({ command: 'AnswerQuestion', args: { query: text }, confidence: GUESSED }),
};

/**
 * What a request sounds like, where the rules know nothing or take it for something quite different:
 * "Pull the castle forward, it closes early" and "Meetings in Frankfurt till Wednesday, sort it out".
 */
export function answerAim(asked: Asked, found: Answer): Answer | null {
  const { aim, certainty } = aimOf(asked.text);
  if (aimsServed(found).includes(aim) || found.args.courtesy) return null;
  // Who asks doesn't only tell, and `isWished` knows better who only tells of a place.
  if (aim === 'told' && (/[?¿？؟]/.test(asked.text) || found.command === 'PlanTrip')) return null;
  if (ONE_WORD.test(asked.text.trim()) && certainty < CLEAR_WORD) return null;
  const isLost = isOpen(found);
  // "Is there a gap for the museum?" looks for none: what the plan says does no harm.
  const isSure = aim === 'day' && /^(Search|ModifyTrip)/.test(found.command);
  if (certainty < (isLost || isSure ? FILLS : CORRECTS) || (isLost && aim === 'told')) return null;
  const answer = answers[aim]?.(asked) ?? null;
  // "The kids want to see dinosaurs" may be the beginning of a trip, but says neither where nor how long.
  const isVague = aim === 'trip' && !answer?.args.region && !answer?.args.no_of_days;
  return isVague && certainty < CLEAR ? null : answer;
}
