import type { CommandArgs, VoiceCommandType } from '@/records/voiceCommand';
import { isReferring, TOMORROW_CUE } from './cues';
import type { Language, Row } from './language';
import { languagesOf } from './languages';
import { mayBeNamed } from './looksNamed';
import { BLANK } from './marks';
import { isPlaceStill, nameIn, namedPart, type Found } from './nameIn';
import type { SpokenDay } from './parseSpokenDay';
import { plainRequest, plainText, type PlainRequest } from './plainRequest';

/** A request, made ready for comparing. */
export interface Heard extends PlainRequest {
  request: string;
  day: SpokenDay | null;
  /** It speaks of "this trip": the one in view, or under way. */
  isThisTrip: boolean;
}

export interface Reading extends Found {
  row: Row;
}

const BLANKS = new RegExp(`[${BLANK}]+`, 'g');

type Reader = (heard: Heard, reading: Reading) => CommandArgs;

/** Whether words are only those of a list: "Greece for a week in June" is no trip to June. */
function isOnly(list: string, name: unknown, { language }: Pick<Reading, 'language'>): boolean {
  const words = plainText(String(name ?? '')).trim();
  return language.list(list).exec(words)?.[0].trim() === words;
}

/** "Station" and "old town" name no place in the language of a request. */
export const isKindOfPlace = (name: string, request: string): boolean =>
  languagesOf(plainText(request)).some((language) => isOnly('placeKind', name, { language }));

/** "This" is none, and neither is the itinerary in "itinerary day 2" or the day in "Friday's plan". */
const region: Reader = (heard, reading) => {
  const name = nameIn(heard, reading);
  // "Save my trip to my phone" and "Build me a road trip", but "Drop the boat trip"
  const others = reading.row.to === 'ModifyTrip' ? [] : ['takenAlong'];
  const isNone =
    !name ||
    !mayBeNamed(name) ||
    isReferring(name) ||
    ['trip', 'dated', 'mood', 'mealName', ...others].some((list) => isOnly(list, name, reading));
  return { region: isNone ? undefined : name };
};
const trip: Reader = (heard, reading) => {
  const { region: name } = region(heard, reading);
  return {
    region: name,
    own: !name && heard.isThisTrip ? 'trip' : undefined,
    no_of_days: reading.language.daysIn(heard.text),
  };
};
/** A place that only the trip under way can tell: tonight's stay, or the next stop of today. */
function ownPlace(words: string, language: Language): 'stay' | 'next' | undefined {
  const isOnly = (list: string) => {
    const named = language.list(list).exec(words);
    if (!named) return false;
    const rest = words.replace(named[0], ' ').replace(BLANKS, ' ');
    const ends = [language.before, language.after];
    return !ends.reduce((left, end) => left.replace(end.exec(left)?.[0] ?? '', ''), rest).trim();
  };
  return isOnly('nextStop') ? 'next' : isOnly('stay') ? 'stay' : undefined;
}

function destination(heard: Heard, reading: Found) {
  const part = namedPart(heard, reading);
  if (!part) return { destination: undefined };
  const own = (words: string) => ownPlace(plainText(words), reading.language);
  // "Photos of our room" are on the page of the stay.
  return { destination: part.name, own: own(part.words) ?? own(part.name) };
}

/** "Tell me about this place": the one where the traveller stands, as long as it has no name. */
function guide(heard: Heard, reading: Reading): CommandArgs {
  const words = reading.found.groups?.name;
  const isHere = !!words && isOnly('here', words, reading);
  return isHere ? { destination: words.trim(), own: 'here' } : destination(heard, reading);
}

/** A search around the traveller. The searches read one or the other. */
export const HERE = { use_current_location: true, useCurrentLocation: true };

/** Lists of what is said about the place where one is. */
const HERE_AND_NOW = ['nowish', 'whereTo', 'whereabouts', 'hunger'];

function search(heard: Heard, reading: Reading): CommandArgs {
  const called = nameIn(heard, reading);
  // "Near the station" tells of no town. Which one is meant shows where it is asked.
  if (called && isOnly('placeKind', called, reading)) return {};
  // "Near my hotel" is asked in its town.
  if (called && isOnly('stay', called, reading)) return HERE;
  const name =
    !called ||
    ['dated', 'eatery'].some((list) => isOnly(list, called, reading)) ||
    !mayBeNamed(called)
      ? undefined
      : called;
  const says = (list: string) => reading.language.list(list).exec(heard.text)?.[0];
  const near = says('near');
  const isPlaced = name && !isReferring(name) && !near?.includes(plainText(name));
  // "Where can we go tonight?" is asked where one is, and "I'm hungry" is felt there.
  const isHere = near || (!name && !says('inThatPlace') && HERE_AND_NOW.some(says));
  if (!isHere || isPlaced) return { region: name };
  return HERE;
}

function restaurants(heard: Heard, reading: Reading): CommandArgs {
  const found = reading.language.list('cuisine').exec(heard.text);
  const cuisine = found && heard.said(found.index, found.index + found[0].length).trim();
  const day_reference = reading.row.args.about && dayReference(heard, reading);
  return { ...search(heard, reading), cuisine: cuisine || undefined, day_reference };
}

/** "Plan a trip from Berlin" doesn't go there. */
function isStart(name: unknown, heard: Heard, { language }: Reading): boolean {
  const letters = (text: string) => plainText(text).replace(/[^\p{L}]/gu, '');
  const starts = language.list('startsAt').all(language.withNames(heard).text);
  return !!name && starts.some(([words]) => letters(words).includes(letters(String(name))));
}

/** "Plan a week there": who has heard what was said before knows the place. */
export function thatPlace({ text, said }: PlainRequest, language: Language): string | undefined {
  const found = language.list('thatPlace').exec(text);
  const word = found?.groups?.name;
  if (!word) return undefined;
  const from = text.indexOf(word, found.index);
  return said(from, from + word.length);
}

function plan(heard: Heard, reading: Reading): CommandArgs {
  const found = trip(heard, reading);
  const isNone = isStart(found.region, heard, reading) || isOnly('season', found.region, reading);
  const there = thatPlace(heard, reading.language);
  const isThere = there && String(found.region ?? there).includes(there);
  if (isNone || isThere) found.region = there;
  // "Plan a trip" alone leaves the traveller to be asked where to.
  return Object.values(found).some(Boolean) ? { query: heard.request, ...found } : {};
}

const WEEK = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'];

/** The place that somebody names who was asked which one: "to the Louvre". */
export function readPlace(heard: Heard, language: Language): CommandArgs {
  const found = language.list('answer').exec(heard.text);
  return found ? knownArgs(destination(heard, { language, found })) : {};
}

export function dayReference(
  { text }: Pick<Heard, 'text'>,
  { language }: Pick<Reading, 'language'>,
): string {
  if (TOMORROW_CUE.test(text)) return 'tomorrow';
  if (language.list('dayAfter').test(text)) return 'day_after_tomorrow';
  return WEEK[language.weekdayIn(text)] ?? 'today';
}

/** "Tomorrow" is a day of the trip under way, unless a day has its number: "day 3". */
const dayBeside = (heard: Heard, reading: Reading): string | undefined =>
  !heard.day && reading.language.list('dated').test(heard.text)
    ? dayReference(heard, reading)
    : undefined;

/** "Is the castle open on Monday?" asks about a place and a day, most questions about neither. */
function question(heard: Heard, reading: Reading): CommandArgs {
  const { about } = reading.row.args;
  if (!about) return {};
  const name = nameIn(heard, reading);
  const place = name && isPlaceStill(heard, reading.language, name) ? name : undefined;
  // "When does the next stop close?"
  const isNext = about === 'hours' && reading.language.list('nextStop').test(heard.text);
  const own = isNext ? 'next' : undefined;
  const told = { place, own, day_reference: dayReference(heard, reading) };
  // No forecast tells how cold January is.
  const isClimate = about === 'weather' && reading.language.list('inSeason').test(heard.text);
  return isClimate ? { ...told, about: 'climate' } : told;
}

/** The wish itself, where the request says more than which trip to change. */
function modify(heard: Heard, reading: Reading): CommandArgs {
  const { region: name } = region(heard, reading);
  const { text } = plainRequest(heard.request);
  const rest = name ? text.replace(plainText(String(name)), ' ') : text;
  const isBare = reading.language.list('bareChange').test(rest);
  return {
    region: name,
    wish: isBare ? undefined : heard.request,
    day_reference: dayBeside(heard, reading),
  };
}

/** "From Friday to Sunday" names no town. */
const flight: Reader = (heard, reading) => {
  const town = (slot?: string) => {
    const name = nameIn(heard, reading, slot);
    const isDay = reading.language.list('dated').exec(plainText(name ?? ''))?.index === 0;
    return isDay || !mayBeNamed(name ?? '') ? undefined : name;
  };
  return { start_location: town('from'), end_location: town() };
};

const day: Reader = (heard, reading) => ({
  dayId: heard.day ? String(heard.day.day) : undefined,
  day_reference: dayBeside(heard, reading),
  ...trip(heard, reading),
});

const model: Reader = ({ text }, { language }) => {
  const isNamed = (name: string) => language.list(name).test(text);
  return { model: ['nuvi', 'dessa'].find(isNamed) };
};

/** "Auf Spanisch", "ins Spanische", "بالإسبانية" and "英文" without what is no part of the language's name. */
const BESIDE_LANGUAGE = /^(?:auf |ب(?=ال))|(?<=isch)e$|文$/gi;

/** "How do you say thank you in Japanese?" All words count here: "thank you" is no courtesy. */
const translation: Reader = (heard, reading) => {
  const { text, said } = heard;
  const { found, language } = reading;
  const words = (slot: string) => {
    const part = found.groups?.[slot];
    const from = part ? text.indexOf(part, found.index) : 0;
    return part && said(from, from + part.length).replace(/^[^\p{L}\p{N}]+|[^\p{L}\p{N}]+$/gu, '');
  };
  const into = nameIn(heard, { found, language }, 'into');
  return { say: words('say'), into: into?.replace(BESIDE_LANGUAGE, '') };
};

const readers: Partial<Record<VoiceCommandType, Reader>> = {
  AnswerQuestion: question,
  PlanTrip: plan,
  ModifyTrip: modify,
  DestinationAudioGuide: guide,
  NavigateToUserTripPreferenceOverview: trip,
  NavigateToDestination: destination,
  DirectionsToDestination: destination,
  NavigateToUserDayItinerary: day,
  SearchHotels: search,
  SearchActivities: search,
  SearchFlights: flight,
  SearchRestaurants: restaurants,
  DownloadTripOffline: trip,
  DownloadAssistant: model,
  LiveTranslate: translation,
};

/** Without those that nothing was said of. */
export const knownArgs = (args: CommandArgs): CommandArgs =>
  Object.fromEntries(Object.entries(args).filter(([, value]) => value !== undefined));

/** What a request says beside its command, as the backend names it. */
export function readArgs(command: VoiceCommandType, heard: Heard, reading: Reading): CommandArgs {
  if (command === 'WhereAreWeGoing')
    return knownArgs({
      ...reading.row.args,
      // "What comes after lunch?"
      place: nameIn(heard, reading),
      day_reference: dayReference(heard, reading),
    });
  return { ...reading.row.args, ...knownArgs(readers[command]?.(heard, reading) ?? {}) };
}
