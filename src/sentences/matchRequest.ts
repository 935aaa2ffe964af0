import type { CommandMatch, VoiceCommandType } from '@/records/voiceCommand';
import { commandsNamed } from './commandsNamed';
import { countKeywords, getCommandDefinition } from './commandTable';
import type { Row } from './language';
import { languagesOf } from './languages';
import { parseSpokenDay } from './parseSpokenDay';
import { NAMED_DAY } from './phrases';
import { plainRequest } from './plainRequest';
import { dayReference, readArgs, type Heard, type Reading } from './readArgs';
import { markDates } from './spokenDates';
import { asMyTrip } from './thisTrip';
import { travelMeans } from './travelMeans';

/** Nobody says more before it is clear what is wanted. The rest is detail for whoever carries it out. */
const LONGEST_READ = 300;

/** `part` of a request is what is read of it. */
function hear(request: string, part = request): Heard {
  // "Rom-Reise" is "Romreise".
  const said = part
    .trim()
    .slice(0, LONGEST_READ)
    .replace(/-(?=reise)/i, '');
  const mine = asMyTrip(said);
  const start = mine ?? said;
  const day = parseSpokenDay(start);
  return {
    ...plainRequest(markDates(day ? start.replace(day.phrase, NAMED_DAY) : start)),
    request: request.trim(),
    day,
    isThisTrip: mine !== null,
  };
}

function find({ says, unless }: Row, text: string): RegExpExecArray | null {
  for (const phrase of says) {
    const found = phrase.exec(text);
    if (found) return unless.test(text) ? null : found;
  }
  return null;
}

function read({ text }: Heard): Reading | null {
  for (const language of languagesOf(text)) {
    for (const row of language.rows) {
      const found = find(row, text);
      if (found) return { row, language, found };
    }
  }
  return null;
}

const says = (list: string, text: string) =>
  languagesOf(text).some((language) => language.list(list).test(text));

/** Nobody who asks whether a week is enough wants it planned. */
const STARTS = /^(PlanTrip|ModifyTrip|Download)/;

const isOnlyAsked = ({ row }: Reading, { text }: Heard) =>
  STARTS.test(row.to) && says('asking', text) && !says('politely', text);

const CLAUSE = /[.,;:!?…،؛؟。，、；！？]+|\s(?:but|aber|sondern|pero|sino|mais)\s/i;

interface Understood {
  heard: Heard;
  reading: Reading | null;
  /** What was said is only what the traveller doesn't want. */
  isRefusal?: boolean;
}

const clausesOf = (request: string) => request.split(CLAUSE).filter((clause) => clause.trim());

/** "I'm tired, back to the hotel" asks for something in one of its parts. */
function understandPart(request: string): Understood | undefined {
  return clausesOf(request)
    .map((clause) => hear(request, clause))
    .map((heard) => ({ heard, reading: read(heard) }))
    .find(({ heard, reading }) => {
      return reading && reading.row.to !== 'AnswerQuestion' && !isOnlyAsked(reading, heard);
    });
}

/** "I don't want to go to Rome" starts nothing, and "Paris, but no museums" is Paris. */
function understand(request: string): Understood {
  const heard = hear(request);
  const reading = read(heard);
  if (reading?.row.hearsNo) return { heard, reading };
  if (!says('no', heard.text)) {
    if (!reading) return understandPart(request) ?? { heard, reading };
    return { heard, reading: isOnlyAsked(reading, heard) ? null : reading };
  }
  if (!reading || reading.row.to === 'AnswerQuestion') {
    const isQuestion = !!reading || says('asking', heard.text);
    return { heard, reading, isRefusal: !isQuestion };
  }
  const wanted = clausesOf(request).filter((clause) => !says('no', plainRequest(clause).text));
  // "I don't like the second day, change it" says what is wrong with it.
  if (wanted.length && reading.row.to === 'ModifyTrip') return { heard, reading };
  const rest = hear(request, wanted.join(', '));
  const left = read(rest);
  return { heard: rest, reading: left, isRefusal: !left };
}

/** The more of a command's keywords a request has, the surer it is. */
function confidenceOf(command: VoiceCommandType, text: string): number {
  const definition = getCommandDefinition(command);
  const hits = definition ? countKeywords(definition, text) : 0;
  if (!definition || hits === 0 || command === 'WhereAreWeGoing') return 0.7;
  const confidence = Math.min(0.9, 0.4 + (0.5 * hits) / definition.keywords.length);
  return hits > 1 ? Math.min(0.95, confidence + 0.1) : confidence;
}

/** The confidence of a question that no rule has recognised as one. */
export const GUESSED = 0.3;

interface MatchOptions {
  /** Whether a name is a town or a country: who wants to go there wants a trip. */
  isRegion?: (name: string) => boolean;
}

function matchWords(text: string, { isRegion }: MatchOptions): CommandMatch {
  const { heard, reading, isRefusal } = understand(text);
  if (!reading || reading.row.to === 'AnswerQuestion') {
    const confidence = reading || isRefusal ? 0.7 : GUESSED;
    const args = {
      query: text,
      ...(reading && readArgs('AnswerQuestion', heard, reading)),
      ...(isRefusal && { courtesy: 'refused' }),
    };
    return { command: 'AnswerQuestion', args, confidence, originalText: text };
  }
  const { to, isWish } = reading.row;
  const args = readArgs(to, heard, reading);
  if (isWish && isRegion?.(String(args.destination ?? ''))) {
    const plan = readArgs('PlanTrip', heard, reading);
    return { command: 'PlanTrip', args: plan, confidence: 0.7, originalText: text };
  }
  const match = { command: to, args, confidence: confidenceOf(to, text), originalText: text };
  return isWish ? { ...match, isWish } : match;
}

/**
 * What a traveller asks for, in any of the app's languages. What no rule knows is a question for the
 * assistant: a guess could open the wrong trip.
 */
export function matchRequest(text: string, options: MatchOptions = {}): CommandMatch {
  const match = matchWords(text, options);
  const named = commandsNamed(text);
  if (named[0] && !named.includes(match.command))
    return { command: named[0], args: {}, confidence: 0.7, originalText: text };
  const isQuestion = match.command === 'AnswerQuestion' && match.confidence !== GUESSED;
  const means = isQuestion ? null : travelMeans(text);
  if (!means) return match;
  const way = matchWords(means.rest, options);
  const isWay =
    way.command === 'DirectionsToDestination' ||
    // "I want to go to the market on foot"
    (way.command === 'NavigateToDestination' && !!options.isRegion && way.isWish);
  if (!isWay) return match;
  const args = { ...way.args, travel_mode: means.mode };
  return { ...way, command: 'DirectionsToDestination', args, originalText: text };
}

/** "today", "tomorrow", "friday": the day that a question is about. */
export function dayAskedAbout(question: string): string {
  const heard = hear(question);
  const days = languagesOf(heard.text).map((language) => dayReference(heard, { language }));
  return days.find((day) => day !== 'today') ?? 'today';
}
