import type { CommandArgs } from '@/records/voiceCommand';
import { isKnownRegion } from '../looksNamed';
import { isStatement } from '../onlyTold';
import { GUESSED } from '../steps';
import type { Answer, Asked } from '../steps.types';
import { placeAmong, readTripWish } from '../tripWish';
import { clausesOf, hear, says } from '../understand';
import { aimOf, type Aim } from './aimOf';
import { tellsDate, tellsOfFlights, tellsOfStay, tellsWhereOrHowLong } from './placeAndTime';
import { plainAim } from './plainAim';

const OVERVIEW = 'NavigateToUserTripPreferenceOverview';

/** How certain an aim must be to fill in where no rule knew an answer, and to speak against one that did. */
const [FILLS, CORRECTS] = [0, 0.5];
/** A draft of a change is shown before it counts. */
const DRAFTS = -0.4;
const CLEAR = 1.5;

/** "Louvre" alone sounds like what people want to have left out, and asks for nothing yet. */
const ONE_WORD = /^[\p{Script=Latin}\p{Script=Arabic}]+[.!?؟]*$/u;

/** The aims that an answer of the rules serves. */
function aimsServed({ command, args }: Answer, text: string): Aim[] {
  // "Download my three days in Rome" sounds like a new trip.
  if (command === 'PlanTrip' || (command === 'DownloadTripOffline' && args.region)) return ['trip'];
  if (command === 'ModifyTrip') return ['change'];
  if (args.page === 'documents' || args.page === 'bookings') return ['papers'];
  // What the family shall hear sounds as if it was only told.
  if (args.page === 'checkIn') return ['told', 'day'];
  // A ticket that is sought isn't one's own, and a flight may be all that is wanted of a trip.
  if (command === 'SearchFlights') {
    const isMore = ['haveBooked', 'hotel'].some((list) => says(list, hear(text).text));
    return tellsOfFlights(text) || isMore ? [] : ['papers', 'trip'];
  }
  if (/^Search/.test(command) && !args.about) return ['papers'];
  // "When is my flight?" is told from the plan.
  return /^(WhereAreWeGoing|NavigateToUserDayItinerary)$/.test(command) || args.about
    ? ['day', 'papers']
    : [];
}

/** No rule knew more than that it may be a question. */
const isOpen = ({ command, args }: Answer) =>
  command === 'AnswerQuestion' && !args.about && !args.courtesy;

/** "Shift our Rome trip to begin on 8 May" says which trip it changes. */
const changesNamedTrip = ({ command, args }: Answer, text: string): boolean =>
  command === 'ModifyTrip' &&
  !!args.region &&
  args.about !== 'stop' &&
  says('trip', hear(text).text);

function tripArgs(text: string, isRegion: (name: string) => boolean): CommandArgs {
  const heard = hear(text);
  const wish = readTripWish(heard, { isRegion, isPlan: true, isVague: true });
  return wish ?? { query: text, region: placeAmong(heard, isRegion) };
}

/**
 * "The kids want to see dinosaurs" may be the beginning of a trip, but says neither where nor how long.
 * "Spring break starts on 6 March" is none.
 */
function planTrip({ text, isRegion = isKnownRegion }: Asked, certainty: number): Answer | null {
  const args = tripArgs(text, isRegion);
  const isClear = isRegion(String(args.region)) || !!args.no_of_days || tellsWhereOrHowLong(text);
  const isWished = isClear || (!tellsDate(text) && certainty >= CLEAR);
  return isWished ? { command: 'PlanTrip', args } : null;
}

const ask = ({ text }: Asked): Answer => ({
  command: 'AnswerQuestion',
  args: { query: text },
  confidence: GUESSED,
});

const answers: Record<Aim, (asked: Asked, certainty: number) => Answer | null> = {
  trip: planTrip,
  change: ({ text }) => ({ command: 'ModifyTrip', args: { wish: text.trim() } }),
  papers: ({ text }) => ({
    command: OVERVIEW,
    args: { page: says('hotel', hear(text).text) ? 'bookings' : 'documents' },
  }),
  day: ({ text }) => ({ command: 'AnswerQuestion', args: { query: text, about: 'plan' } }),
  told: ask,
  other: ask,
};

const ORDERS = ['changeVerb', 'putVerb', 'instead'];

/** "Dinner near the harbour at eight" says where to look, and "Swap dinner for one near the harbour" what to change. */
function looksBeside(request: string): boolean {
  const { text } = hear(request);
  return says('beside', text) && !ORDERS.some((list) => says(list, text));
}

const MORE = ['flight', 'outing', 'planOrder', 'trip'];

/** "We need flights, a hotel and a plan for Lisbon" */
export function asksForMore(request: string): boolean {
  const { text } = hear(request);
  return MORE.some((list) => says(list, text));
}

/** How certain an aim must be to replace what the rules found. */
function leastFor(aim: Aim, found: Answer, { text, reading }: Asked): number {
  const isSaid = (list: string) => says(list, hear(text).text);
  // A town and the days there are a trip, unless they sound like something else or a bed is sought.
  const isBed = found.command === 'SearchHotels' && !tellsDate(text) && !asksForMore(text);
  if (aim === 'trip' && tellsOfStay(text) && !isBed) return -Infinity;
  // "A place to stay in Porto for three nights", but not "Three days in Porto, a hotel near the river"
  const isBedThere = isBed && reading?.row.to === found.command && !!found.args.region;
  if (aim === 'trip' && isBedThere && clausesOf(text).length === 1) return Infinity;
  // "Plan one more trip" asks for a new one.
  const isNewTrip = found.command === 'PlanTrip' && ['planOrder', 'trip'].every(isSaid);
  if (isNewTrip && aim === 'change') return CLEAR;
  const isSearch = /^Search/.test(found.command) && !found.args.about;
  if (isSearch && /^(change|day)$/.test(aim) && looksBeside(text)) return Infinity;
  if (isSearch && found.args.region && aim === 'change') return 2 * CORRECTS;
  // "Is there a gap for the museum?" looks for none: what the plan says does no harm.
  const isHarmless = aim === 'day' && /^(Search|ModifyTrip)/.test(found.command);
  // "My son is hungry" sounds as if it was only told.
  if (aim === 'told' && /^Search/.test(found.command)) return CLEAR;
  if (!isOpen(found) && !isHarmless) return CORRECTS;
  return aim === 'change' ? DRAFTS : FILLS;
}

/**
 * What a request sounds like, where the rules know nothing or take it for something quite different:
 * "Pull the castle forward, it closes early" and "Meetings in Frankfurt till Wednesday, sort it out".
 */
export function answerAim(asked: Asked, found: Answer): Answer | null {
  const { text } = asked;
  const heard = aimOf(text);
  const plain = plainAim(text, heard.aim);
  const { aim, certainty } = plain ? { aim: plain, certainty: CLEAR } : heard;
  // "Move us from the museum to the mall" sounds like more than a search for one.
  const isCourtesy = found.args.courtesy && found.args.courtesy !== 'nearby';
  if (aimsServed(found, text).includes(aim) || isCourtesy) return null;
  // All else that people want has its rules, and `onlyTold` knows who only tells of a place.
  if (aim === 'other' && !(plain && found.command === 'PlanTrip')) return null;
  if (aim === 'told' && (/[?¿？؟]/.test(text) || /^(PlanTrip|AnswerQuestion)$/.test(found.command)))
    return null;
  // "Our Rome trip is moved to May" orders nothing.
  const isOrder = aim === 'trip' || (aim === 'told' && !isStatement(text));
  if (isOrder && !plain && changesNamedTrip(found, text)) return null;
  if (ONE_WORD.test(text.trim()) && certainty < CLEAR) return null;
  return certainty < leastFor(aim, found, asked) ? null : answers[aim](asked, certainty);
}
