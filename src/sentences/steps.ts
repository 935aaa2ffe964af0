import type { VoiceCommandType } from '@/records/voiceCommand';
import { answerCry } from './answerCry';
import { isSpending, isSumAlone } from './changes/spending';
import { countKeywords, getCommandDefinition } from './commandTable';
import { findTripWish } from './findTripWish';
import { countriesNamed } from './emergencies/countries';
import { isKnownRegion, regionNames } from './looksNamed';
import { NAMED_DATE } from './marks';
import { LONGEST_READ, plainRequest } from './plainRequest';
import { readArgs } from './readArgs';
import { readSubject } from './readSubject';
import type { Answer, Asked } from './steps.types';
import { placeAmong } from './tripWish';
import { askedIn, clausesOf, says, type Understood } from './understand';

/** The confidence of a question that no rule has recognised as one. */
export const GUESSED = 0.3;

/** The more of a command's keywords a request has, the surer it is. */
function confidenceOf(command: VoiceCommandType, text: string): number | undefined {
  const definition = getCommandDefinition(command);
  const hits = definition ? countKeywords(definition, text) : 0;
  if (!definition || hits === 0 || command === 'WhereAreWeGoing') return undefined;
  const confidence = Math.min(0.9, 0.4 + (0.5 * hits) / definition.keywords.length);
  return hits > 1 ? Math.min(0.95, confidence + 0.1) : confidence;
}

const EXPENSE: Answer = {
  command: 'NavigateToUserTripPreferenceOverview',
  args: { page: 'expenses' },
};

/** No row fits, or one that only knows a word of it: "8.50 for plasters from the pharmacy". */
const isLoose = (reading: Understood['reading']) =>
  !reading || (reading.row.to === 'AnswerQuestion' && !Object.keys(reading.row.args).length);

/** Whether a request may be about something else than its sentence seems to ask for. */
function isUnclear({ heard, reading }: Understood): boolean {
  const { to, args = {} } = reading?.row ?? {};
  if (isLoose(reading)) return true;
  if (to === 'WhereAreWeGoing')
    return !args.about && says('programme', heard.text) && !says('dated', heard.text);
  return to === 'NavigateToDestination' && says('programme', heard.text);
}

const isQuestion = ({ reading }: Understood): boolean =>
  !reading || reading.row.to === 'AnswerQuestion';

/** "A hotel with a pool in Marrakesh, 120 at most" asks for a bed, and for no trip around it. */
const isSoughtAlone = ({ heard, reading, isRegion }: Asked): boolean =>
  !reading &&
  !heard.text.includes(NAMED_DATE) &&
  !['span', 'planOrder', 'trip'].some((list) => says(list, heard.text)) &&
  /^Search/.test(readSubject(heard, isRegion ?? isKnownRegion)?.command ?? '');

/** "Where is my trip to Italy?" looks for its page. */
const isAskedOfTrip = ({ row }: NonNullable<Understood['reading']>, text: string): boolean =>
  row.to === EXPENSE.command &&
  !Object.keys(row.args).length &&
  says('question', text) &&
  !says('reveal', text);

/** "From Florence to Venice" doesn't begin where they are. The Vatican is no other town. */
function isBetweenTowns({ heard, reading }: Asked, destination: unknown): boolean {
  const { language } = reading!;
  const named = heard.text.match(regionNames()) ?? [];
  const towns = new Set(named.filter((name) => !countriesNamed(name).length));
  const isTown = isKnownRegion(String(destination));
  return towns.size > 1 && (isTown || language.list('startsAt').test(heard.text));
}

/** The first one that knows an answer decides. */
export const STEPS: Record<string, (asked: Asked) => Answer | null> = {
  /** Nothing is more urgent. */
  cry: answerCry,
  /** "We paid 30 for the taxi to Rome" */
  expense: ({ text, reading }) =>
    reading?.row.to !== 'LiveTranslate' && isSpending(text.slice(0, LONGEST_READ)) ? EXPENSE : null,
  /** "Swap the second and third stop": an order to change the day that no row spells out. */
  change({ text, heard, reading }) {
    const isOrdered = clausesOf(text).some((clause) => {
      const { text: said } = plainRequest(clause);
      const others = ['noDayOrder', 'otherThing', 'thing', 'expense', 'question'];
      return says('dayOrder', said) && !others.some((list) => says(list, said));
    });
    return !reading && isOrdered ? { command: 'ModifyTrip', args: { wish: heard.request } } : null;
  },
  trip({ text, isRegion, ...understood }) {
    if (isSoughtAlone({ ...understood, text, isRegion })) return null;
    const args = findTripWish(text, understood, isRegion);
    return args && { command: 'PlanTrip', args };
  },
  /** No row fits, or only one that fits nearly everything. */
  subject: ({ heard, reading, isRegion, ...rest }) =>
    isUnclear({ heard, reading, ...rest })
      ? (readSubject(heard, isRegion ?? isKnownRegion, reading?.row.to, askedIn(heard)) ?? null)
      : null,
  /** "Ice cream 4.50" */
  sum: ({ text, heard, reading }) =>
    // "Can I tip 5 euros"
    isLoose(reading) && isSumAlone(text) && !(reading && says('ask', heard.text)) ? EXPENSE : null,
  question({ text, ...understood }) {
    if (!isQuestion(understood)) return null;
    const { heard, reading, isRefusal } = understood;
    const args = {
      query: text,
      ...(reading && readArgs('AnswerQuestion', heard, reading)),
      ...(isRefusal && { courtesy: 'refused' }),
    };
    const confidence = reading || isRefusal ? undefined : GUESSED;
    return { command: 'AnswerQuestion', args, confidence };
  },
  /** "I want to go to …" a town is a trip, and a walk elsewhere. */
  wish({ heard, reading, isRegion }) {
    if (!reading?.row.isWish) return null;
    const { destination = '' } = readArgs(reading.row.to, heard, reading);
    return isRegion?.(String(destination))
      ? { command: 'PlanTrip', args: readArgs('PlanTrip', heard, reading) }
      : null;
  },
  command(asked) {
    const { text, heard, reading } = asked;
    if (!reading) return null;
    const { to, isWish } = reading.row;
    const args = readArgs(to, heard, reading);
    if (to === 'DirectionsToDestination' && isBetweenTowns(asked, args.destination))
      return { command: 'AnswerQuestion', args: { query: text, about: 'way' } };
    // "Who is with us on our trip to Italy?" wants an answer, and not that trip's page.
    if (args.region && isAskedOfTrip(reading, heard.text))
      return { command: 'AnswerQuestion', args: { query: text } };
    const town = /^(WhereAreWeGoing|NavigateToUserDayItinerary)$/.test(to)
      ? placeAmong(heard, isKnownRegion)
      : undefined;
    // "What are we doing on 22 December?", "When do we go to Seville?": about that trip, whichever it is.
    const isOfTrip = args.about
      ? args.about === 'next' && town
      : town || heard.text.includes(NAMED_DATE);
    if (to === 'WhereAreWeGoing' && isOfTrip)
      return { command: 'AnswerQuestion', args: { query: text, about: 'plan' } };
    if (town && to === 'NavigateToUserDayItinerary') args.region ??= town;
    return { command: to, args, confidence: confidenceOf(to, text), ...(isWish && { isWish }) };
  },
};
