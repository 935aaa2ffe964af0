import { isReferring } from './cues';
import { countriesNamed } from './emergencies/countries';
import { findRow, type Language, type Row } from './language';
import { languagesOf } from './languages';
import { isKnownRegion } from './looksNamed';
import { LEFT_OUT, NAMED_DAY } from './marks';
import { isPlaceStill, nameIn } from './nameIn';
import { parseSpokenDay } from './parseSpokenDay';
import { leaveOut, LONGEST_READ, plainRequest, plainText } from './plainRequest';
import type { Heard, Reading } from './readArgs';
import { markDates } from './spokenDates';
import { asMyTrip } from './thisTrip';
import { placeAlone } from './tripWish';

/** `part` of a request is what is read of it. */
export function hear(request: string, part = request): Heard {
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

/** They go to one place, and nowhere without a name. */
const TO_PLACE = /^(NavigateTo|DirectionsTo|)Destination(AudioGuide)?$/;

/** "Die Füße bringen mich um": in German every noun has a capital, unless somebody writes none at all. */
const isNoNoun = ({ request }: Heard, { code }: Language, name: string): boolean =>
  code === 'de' && /.\p{Lu}/u.test(request) && !/[\p{Lu}\d]/u.test(name);

/** "老公想看球赛": what others long to see is a match, a train or a place, and only capitals would tell. */
const isOthersWish = ({ text }: Heard, { code, phrase, list }: Language, name: string): boolean =>
  (code === 'de' || !/^\p{Lu}/u.test(name)) &&
  !isKnownRegion(name) &&
  // "아들이 에펠탑 보고 싶대"
  !list('ofDay').test(plainText(name)) &&
  phrase('^[<own>] <person>').test(text);

/** "The Bank of England" is no bank, and "librería Lello" not just any bookshop. German nouns have capitals anyway. */
function beginsName({ text, said }: Heard, { language, found }: Reading): boolean {
  const shop = found.groups?.name ?? '';
  const next = said(text.indexOf(shop, found.index) + shop.length, text.length);
  return (
    /^ (?:of|de|du|del) \p{Lu}/u.test(next) ||
    (language.code !== 'de' && /^ \p{Lu}\p{Ll}/u.test(next))
  );
}

/** "I want to see where they live", "… see a whale" and "… see whales" name no place. */
function leadsSomewhere(heard: Heard, reading: Reading): boolean {
  const { row, language, found } = reading;
  const { text } = heard;
  const words = found.groups?.name;
  if (row.args.about === 'shop') return !beginsName(heard, reading);
  if (!words || isReferring(words)) return true;
  // "What is open near here?" asks for no hours of the place that was spoken of before.
  if (row.args.about === 'hours') return !language.list('noPlace').test(words);
  if (!TO_PLACE.test(row.to)) return true;
  const name = nameIn(heard, reading);
  if (!name || isNoNoun(heard, language, name) || !isPlaceStill(heard, language, name))
    return false;
  // "How long does it take to get to Japan?" is asked at home.
  const isCountry = isKnownRegion(name) && countriesNamed(name).length > 0;
  if (isCountry && language.list('wayTime').test(text)) return false;
  if (row.to !== 'NavigateToDestination') return true;
  // "The Louvre" has its article. In Korean and Japanese, who wants to see it stands before it.
  const isLast = /[가-힣\u3040-\u30ff]/.test(text);
  const isBare = words[isLast ? 'endsWith' : 'startsWith'](plainText(name));
  const isThing =
    row.isWish && isBare && (/^[a-z].*s$/.test(name) || isOthersWish(heard, language, name));
  return !isThing && !language.list('indefinite').test(words);
}

/** The parts of a request, with the signs that ask. */
const PART = /[^.,;:!?…،؛؟。，、；：！？]+[?？؟]?/g;

/** Korean closes what it tells with an ending, and writes no sign. */
const TOLD_BEFORE = /(?<=는데|은데|지만) /g;

/** Of a long text, the beginning and the end say what is wanted. */
const [FIRST_CLAUSES, LAST_CLAUSES] = [15, 5];

const beginningAndEnd = (parts: string[]) => [
  ...parts.slice(0, FIRST_CLAUSES),
  ...parts.slice(FIRST_CLAUSES).slice(-LAST_CLAUSES),
];

const partsOf = (request: string) =>
  beginningAndEnd(request.replace(TOLD_BEFORE, ', ').match(PART) ?? []).map(
    (part) => plainRequest(part).text,
  );

/** "I spilt my coffee, is there a laundry?" without the coffee. */
export function askedIn({ request, text }: Heard): string {
  const asked = partsOf(request).filter((part) => languagesOf(text).some(({ asks }) => asks(part)));
  return asked.join(' ') || text;
}

/**
 * "Left my umbrella on the tram, who do I ring?" tells of the umbrella, and "I left my hat at the
 * restaurant, could it still be there?" asks for no restaurant.
 */
function isOnlyTold({ request }: Heard, { row }: Reading): boolean {
  const parts = partsOf(request);
  const asked = parts.filter(row.isAsked);
  if (parts.length === 1 || asked.length === parts.length) return false;
  const fitting = parts.filter((part) => row.says.test(part));
  return fitting.length ? !fitting.some(row.isAsked) : !row.says.test(asked.join(' '));
}

export function readIn(
  heard: Heard,
  languages: Language[],
  textFor: (language: Language) => string = () => heard.text,
): Reading | null {
  for (const language of languages) {
    const text = textFor(language);
    for (const row of language.rows) {
      const found = findRow(row, text);
      const reading = found && { row, language, found };
      if (reading && leadsSomewhere(heard, reading) && !isOnlyTold(heard, reading)) return reading;
    }
  }
  return null;
}

/** An order to be led somewhere. */
export function readWay(heard: Heard): Reading | null {
  const leading = languagesOf(heard.text).map((language) => ({
    ...language,
    rows: language.rows.filter(({ to, isWish }) => to === 'DirectionsToDestination' || isWish),
  }));
  return readIn(heard, leading);
}

/** "Take me to a good restaurant" names no place yet. */
const KINDS = ['meal', 'eatery', 'outing', 'todo', 'near', 'seek'];

/** "It's pouring take me to the hotel" asks for no forecast, and "I'm hungry take me to Soho" for no table. */
function readFirst(heard: Heard): Reading | null {
  const reading = readIn(heard, languagesOf(heard.text));
  const { to = '', args } = reading?.row ?? {};
  const isOther = /^(AnswerQuestion|Search(Restaurants|Activities))$/.test(to) && !args?.courtesy;
  const isLed = isOther && says('leadMe', heard.text) && !says('leadAsked', heard.text);
  const way = isLed && readWay(heard);
  if (!way || to === 'AnswerQuestion') return way || reading;
  const place = plainRequest(nameIn(heard, way) ?? '').text;
  return place && !KINDS.some((kind) => says(kind, place)) ? way : reading;
}

/** "We want to go to Rome on Friday with the kids" is understood without the day and the kids. */
function read(heard: Heard): Reading | null {
  const languages = languagesOf(heard.text);
  const reading = readFirst(heard);
  const { to, args, hearsNo } = reading?.row ?? {};
  const isVague =
    !reading || (to === 'AnswerQuestion' && !args?.courtesy && !args?.about && !hearsNo);
  const isSearch = reading && /^Search/.test(reading.row.to);
  if (!isVague && !isSearch) return reading;
  const core = (language: Language) => language.core(heard).text;
  const main = readIn(heard, languages, (language) => language.mainClause(core(language)));
  // "Cancel the whole plan for the evening" deletes no trip, though it does without the evening.
  const isClear = (one: Reading | null) =>
    !!one?.found.groups?.name && one.row.to !== 'AnswerQuestion' && !one.row.args.action;
  // "Plan a trip to Athens and find a hotel there"
  if (isSearch)
    return isClear(main) && /^(PlanTrip|Directions|NavigateToUserTrip)/.test(main!.row.to)
      ? main
      : reading;
  return [readIn(heard, languages, core), main].find(isClear) ?? reading;
}

export const says = (list: string, text: string) =>
  languagesOf(text).some((language) => language.list(list).test(text));

const OVERVIEW = 'NavigateToUserTripPreferenceOverview';

/** Nobody who asks whether a week is enough wants it planned. */
const STARTS = /^(PlanTrip|ModifyTrip|Download|NavigateToDestination$)/;

const isOnlyAsked = ({ row }: Reading, { text }: Heard) =>
  (row.isWish || STARTS.test(row.to)) && says('asking', text) && !says('politely', text);

const CLAUSE = /[.,;:!?…،؛؟。，、；！？]+|\s(?:but|aber|sondern|pero|sino|mais)\s/i;

export interface Understood {
  heard: Heard;
  reading: Reading | null;
  /** What was said is only what the traveller doesn't want. */
  isRefusal?: boolean;
}

export const clausesOf = (request: string) =>
  request.split(CLAUSE).filter((clause) => clause.trim());

/** "Honeymoon. Japan. Spring" asks for no plan that there is, and "That hotel's pillow, lovely" for no hotel. */
function isNounAlone(request: string, { text }: Heard, { row, language }: Reading): boolean {
  if (language.list('orders').test(text)) return false;
  const isPlan = row.to === OVERVIEW && !Object.keys(row.args).length;
  return isPlan || (/^Search/.test(row.to) && !language.asks(plainRequest(request).text));
}

/** "I'm tired, back to the hotel" asks for something in one of its parts. */
function understandPart(
  request: string,
  isMeant = ({ hearsNo }: Row) => !hearsNo,
): Understood | undefined {
  const clauses = clausesOf(request);
  for (const clause of beginningAndEnd(clauses)) {
    const heard = hear(request, clause);
    const reading = read(heard);
    if (!reading || reading.row.to === 'AnswerQuestion' || isOnlyAsked(reading, heard)) continue;
    if (clauses.length > 1 && isNounAlone(request, heard, reading)) continue;
    if (isMeant(reading.row)) return { heard, reading };
  }
  return undefined;
}

/** "Take me to the station, so that I don't miss my train" refuses nothing. */
export const refuses = (text: string) =>
  languagesOf(text).some((language) => {
    const [no, main] = [language.list('no'), language.mainClause(text)];
    return no.test(main) || (no.exec(text)?.index ?? Infinity) <= main.length;
  });

/** "I don't feel like walking any more take me to the Louvre" refuses the walk and not the way. */
function readWayAfterNo(heard: Heard): Reading | null {
  const isOrder = languagesOf(heard.text).some((language) => {
    const no = language.list('no').exec(heard.text);
    const order = language.list('leadMe').exec(heard.text);
    return !!no && !!order && order.index >= no.index + no[0].trimEnd().length;
  });
  return isOrder && !says('leadAsked', heard.text) ? readWay(heard) : null;
}

/** "I don't want to go to Rome" refuses a trip; "the lift doesn't work" refuses nothing. */
const refusesOrder = (heard: Heard, isRegion: (name: string) => boolean) =>
  languagesOf(heard.text).some((language) => {
    const { list } = language;
    const rest = leaveOut(leaveOut(heard, list('no'), LEFT_OUT), list('goingTo'), LEFT_OUT);
    // "Plan nothing for tomorrow" changes a day.
    return (
      (list('forbids').test(heard.text) && !list('dated').test(heard.text)) ||
      !!placeAlone(rest, language, isRegion)
    );
  });

/** "I don't want to go to Rome" starts nothing, and "Paris, but no museums" is Paris. */
export function understand(request: string, isRegion = isKnownRegion): Understood {
  const heard = hear(request);
  const reading = read(heard);
  if (reading?.row.hearsNo) return { heard, reading };
  // "We aren't going after all, delete the trip"
  const isOther = reading && !/^(AnswerQuestion|ModifyTrip)$/.test(reading.row.to);
  const order =
    !isOther && !says('span', heard.text) && understandPart(request, ({ hearsNo }) => hearsNo);
  if (order) return order;
  if (!refuses(heard.text)) {
    if (!reading) return understandPart(request) ?? { heard, reading };
    // "Lost again, navigate to the Louvre"
    const isQuestion = reading.row.to === 'AnswerQuestion' && !reading.row.args.courtesy;
    const way = isQuestion && understandPart(request, ({ to }) => to === 'DirectionsToDestination');
    if (way) return way;
    return { heard, reading: isOnlyAsked(reading, heard) ? null : reading };
  }
  const way = readWayAfterNo(heard);
  if (way) return { heard, reading: way };
  if (!reading || reading.row.to === 'AnswerQuestion')
    return { heard, reading, isRefusal: !reading && refusesOrder(heard, isRegion) };
  const wanted = clausesOf(request).filter((clause) => !says('no', plainRequest(clause).text));
  // "I don't like the second day, change it" says what is wrong with it.
  if (wanted.length && reading.row.to === 'ModifyTrip') return { heard, reading };
  const rest = hear(request, wanted.join(', '));
  const left = read(rest);
  // "I can't open the door"
  return { heard: rest, reading: left, isRefusal: !left && !says('unable', heard.text) };
}
