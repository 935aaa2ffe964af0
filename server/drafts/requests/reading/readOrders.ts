/*
 * Turns a one-line message into orders in fixed English wording, each with the days it is for. The
 * text is first made plain, its places are replaced by signs, unwanted times are taken out and the
 * days are scoped; each of these steps works on what the one before has left. Then it goes
 * sentence by sentence: reasons are set apart, the remaining parts are joined into the longest
 * runs that give an order, and days still missing are filled in from the neighbours at the end.
 * There are three outcomes: orders, the single `unclear` order where it has to be asked back, and
 * null where something has not been understood.
 */
import type { Meal } from '../../../planner/days/dayTask.types';
import { wordsOf, numberOf, numberSource } from '../../../planner/words/lexicon';
import { mayBeName } from '../../../planner/words/ordinaryWords';
import { anyOf, plainText } from '../../../planner/words/plainText';
import { asks, languageOfRequest } from '../words/changeWords';
import { clocksSaid, countsTime, spanIn } from '../words/hourAsked';
import { hourParts } from '../words/hourParts';
import { cityOfDay, isOver, visitsOf, type Task } from '../plan';
import { isHabit, isOfJourney, isRecalled, isWondered } from '../words/isTold';
import { numberedDays } from '../words/numberedDays';
import { aboutDay, isRemark, plainClause } from '../words/readRequests';
import { kindWords } from '../words/sightsMeant';
import { dayExchange } from './dayExchange';
import { daySign, dayScope } from './dayScope';
import { isEastern, isPartOfName, isUnread } from './isPartOfName';
import { markCalled } from './markCalled';
import { latestSign, likeWritten, withHours } from './likeWritten';
import { markPlaces, placeAt, placeSign } from './markPlaces';
import { cheapMeals, isContent } from './cheapMeals';
import { withAdded } from './ifItFits';
import { isPraised, isWeighed } from './isWeighed';
import { isReason, strangeIn } from './strangeWords';
import { withReplaced } from './notButThat';
import { tellsWhy } from './tellsWhy';
import { saysOnlyWhenNot, withoutOtherTime } from './thenNotThen';
import { mealsByPart } from './mealsByPart';
import { ordersIn, type Order, type Read } from './orderRules';
import orderWords from './orderWords.json';
import { patternIn, saysIn, spotIn, wordsSaid, type Code, type Said } from './orderWords';

/**
 * Days are indices into `plan.days`, so day 1 is 0. Null means that no day could be found for the
 * order, or that its text names the days itself.
 */
export interface OrderRead extends Order {
  days: number[] | null;
  /** Those that shall stay as they are. */
  kept: number[];
  /** "Every day", "in Florence": some of them may have nothing to change. */
  isWide?: boolean;
}

/**
 * The words for "not on" stand before the day in most of these languages and behind it in Japanese
 * and Korean, which is why the pattern below has two halves.
 */
const notThatDay = (...codes: (keyof typeof orderWords.notThatDay)[]) =>
  anyOf(codes.flatMap((code) => orderWords.notThatDay[code]));
const otherDay = new RegExp(
  `${notThatDay('en', 'de', 'es', 'fr', 'zh', 'ar')} ?day \\d+|day \\d+ ?${notThatDay('ja', 'ko')}`,
  'gu',
);

/**
 * A kind without an entry here goes into the orders under its own key.
 */
const english: Partial<Record<(typeof kindWords)[number], string>> = {
  museums: 'museums',
  worship: 'churches',
  castles: 'castles',
  gardens: 'gardens',
  parks: 'parks',
  markets: 'markets',
  viewpoints: 'viewpoints',
};

/** Words that ask for nothing by themselves. */
const idle: Said[] = ['one', 'everything', 'first', 'sights', 'from', 'or', 'food', 'stay', 'late'];
// `isEmpty` goes by this list: a part that says nothing but "evening" asks for nothing yet, while
// "lunch" is not in the list and so always counts as something.
idle.push('evening', 'forenoon', 'afternoon', 'not', 'only', 'more', 'sameDay', 'trip', 'free');

const days = new RegExp(`(${numberSource}) ?(?:${wordsOf('day')}|${wordsOf('week')})`, 'u');
const week = new RegExp(wordsOf('week'), 'u');
const inOneWord: [RegExp, number][] = [
  [/이틀|يومين/u, 2],
  [/사흘/u, 3],
  [/나흘/u, 4],
  [/일주일/u, 7],
  [/اسبوعين/u, 14],
  [/하루/u, 1],
];

/** "A week", "zwei Tage", "이틀" */
function daysCounted(said: string): number | null {
  // "주세요" asks for something, and "주" is a week.
  const text = said.replace(/주(?=세요|실|시|면|겠|라)/gu, ' ');
  // Words that hold their number in themselves come first, since no separate number stands before
  // them for the general pattern to find.
  const one = inOneWord.find(([pattern]) => pattern.test(text));
  if (one) return one[1];
  const [all, count] = days.exec(text) ?? [];
  // "2 weeks" gives 2 * 7 = 14 and "3 days" gives 3. A count of zero becomes null, like no count
  // at all.
  if (all) return numberOf(count!) * (week.test(all) ? 7 : 1) || null;
  return week.test(text) ? 7 : null;
}

/** "Only on Tuesday" says no more than the day does; "on Tuesday only dinner" does. */
function withoutOnly(part: string, code: Code): string {
  // Only an "only" right beside a day is taken out, before the day or, in Japanese and Korean,
  // behind it. Anywhere else it stays and is read as a word of the request.
  const only = patternIn(code, 'only').source;
  const isBehind = code === 'ja' || code === 'ko';
  const pattern = isBehind ? `(?<=${daySign.source} ?)${only}` : `${only}(?= ?${daySign.source})`;
  return part.replace(new RegExp(pattern, 'gu'), ' ');
}

/** The parts of a sentence; "午饭一点晚饭七点" has no mark between them. */
function partsIn(sentence: string, code: Code): string[] {
  return hourParts(sentence).flatMap((part) => {
    const lunch = spotIn(code, 'lunch', part);
    const dinner = spotIn(code, 'dinner', part);
    // In "午饭一点晚饭七点" lunch is at 0 and dinner at 4, so the cut is at 4. A meal that isn't named
    // gives -1, which makes the smaller of the two negative and leaves the part whole. Two hours
    // are needed as well, so that each half gets one.
    const next = Math.max(lunch, dinner);
    const isBoth = Math.min(lunch, dinner) >= 0 && clocksSaid(part).length === 2;
    return isBoth ? [part.slice(0, next), part.slice(next)] : [part];
  });
}

/** The sentence in what it asks for and what it only tells: "my mother tires easily, so…" */
function withoutReasons(sentence: string, code: Code) {
  const told: string[] = [];
  let rest = sentence;
  // "So expensive" concludes nothing.
  const isHowMuch = (word: string, index: number) =>
    word === 'so' &&
    !/[,;] ?$/.test(rest.slice(0, index)) &&
    !/^ (?:we|i|can|could|please|let|make|no) /.test(rest.slice(index + word.length));
  // The last concluding word counts, and just where two letters or place signs in a row come after
  // it; a "so" at the very end concludes nothing.
  const so = [...rest.matchAll(patternIn(code, 'so'))].findLast(
    ({ 0: word, index }) =>
      !isHowMuch(word, index) && /[\p{L}\ue000-\uefff]{2}/u.test(rest.slice(index + word.length)),
  );
  const comma = so ? Math.max(...[...',،、'].map((sign) => rest.lastIndexOf(sign, so.index))) : -1;
  // "No museum on Monday, it's so sunny that we want to be outside": all of that says why.
  if (so && comma > 0 && tellsWhy(rest.slice(so.index + so[0].length), code)) {
    told.push(rest.slice(comma));
    rest = rest.slice(0, comma);
  } else if (so) {
    // "My mother tires easily, so fewer sights": what stands before the "so" is told, and " fewer
    // sights" is what remains to be read.
    told.push(rest.slice(0, so.index));
    rest = rest.slice(so.index + so[0].length);
  }
  // This looks at what the step above has left. The reason goes up to the next comma or to the
  // end, and the text on both sides of it is joined again, so a request may stand before the
  // reason or behind it.
  const because = spotIn(code, 'because', rest);
  if (because >= 0) {
    const end = /[,،、]/u.exec(rest.slice(because));
    const to = end ? because + end.index : rest.length;
    told.push(rest.slice(because, to));
    rest = rest.slice(0, because) + rest.slice(to);
  }
  return { told, rest };
}

/**
 * What a message asks for, one thing after another, in words that every change understands. Null where
 * anything of it has no place in that.
 */
export function readOrders(
  message: string,
  task: Omit<Task, 'text' | 'plain' | 'at'>,
): OrderRead[] | null {
  const { plan, telling, words } = task;
  const written = message.trim().split('\n');
  if (written.length > 1) return null;
  const head = aboutDay.exec(message);
  // "Day 3" at the head becomes index 2. It is the fallback for orders that name no day, and must
  // not be tested for truth, since the first day is 0.
  const at = head?.[1] ? Number(head[1]) - 1 : null;
  const text = message.slice(head?.[0].length ?? 0);
  const said = likeWritten(plainClause(text));
  const code = languageOfRequest(said, words.language) as Code;
  const plain = mealsByPart(said, code);
  if (isContent(plain, code)) return [unclear];
  const cities = [...new Set(plan.days.map(cityOfDay))].filter((city) => city !== null);
  // From here on a place is a single private-use character, so its name can't be taken for words
  // of the request. The steps that mark called places, replacements and additions work on these
  // signs and have to come after this.
  const marked = markPlaces(plain, cities);
  if (!isEastern(code) || (/^(?:ja|ko)$/.test(code) && marked.places.length === 1))
    marked.text = markCalled(marked.text, plan, marked.places, code);
  // "بدل الأوفيزي وقصر بيتي" are two that change places, unlike "بدل الأوفيزي نروح…".
  marked.text = marked.text.replace(/بدل(?: ترتيب)? ?(\p{Co}) ?و ?(?=\p{Co})/gu, 'بادل $1 و ');
  marked.text = withAdded(withReplaced(marked.text, code), code);
  const both = marked.places.length
    ? null
    : dayExchange({ ...task, text: plain, plain, at: null }, code);
  if (both) {
    // The order carries its days in its text, so `days` stays null and `hasDay` tells that none is
    // missing.
    const order = `swap day ${both[0]} and day ${both[1]}`;
    return [{ text: order, days: null, kept: [], hasDay: true }];
  }
  const then = withoutOtherTime(marked.text, code);
  // The numbered text serves just the check that follows. The scope below is made from
  // `marked.text`, in which the days are still as they were said.
  const dated = numberedDays({ ...task, text: marked.text, plain: marked.text, at: null });
  // "Thursday evening instead of Friday" says when.
  const wanted = 'refused' in dated ? marked.text : dated.plain.replace(otherDay, ' ');
  if (then === null && saysOnlyWhenNot(wanted, code)) return [unclear];
  // Whoever says when not to go somewhere wants that and nothing else.
  const unread =
    then === null || !(marked.places.length || asks(then, ...kindWords)) ? null : [unclear];
  marked.text = then ?? marked.text;
  const scope = dayScope({ ...task, text: marked.text, plain: marked.text, at }, marked.text);
  if (!scope || (isEastern(code) && asks(scope.text, 'keep', 'hotel'))) return unread;

  if (isEastern(code) ? isWondered(plain) || isPraised(plain) : isWeighed(plain)) return [unclear];

  const cheap = cheapMeals(scope.text, code);
  if (cheap) {
    const named = scope.daysIn(scope.text) ?? (at === null ? null : [at]);
    return [{ text: cheap, days: named, kept: scope.kept, isWide: scope.isWide(scope.text) }];
  }

  // The day on which a place stands in the plan, or null if it isn't there. Index 0 is a valid
  // answer, so callers compare with null.
  const standing = (id: number) => {
    const day = plan.days.findIndex((one) =>
      visitsOf(one).some(({ stop_key }) => stop_key === `d:${id}`),
    );
    return day < 0 ? null : day;
  };
  /** "No church, but a garden" */
  const isMixed = (parts: string[]): boolean => {
    // Needs one part that takes away and another that names a place or a kind without taking away.
    // That other part must say "add", or in Japanese and Korean just come after the last one that
    // takes away.
    const takesAway = parts.map((part) => saysIn(code, 'remove', part));
    const isLast = code === 'ja' || code === 'ko';
    return (
      parts.some((part, index) => {
        const isAsked = part.search(placeSign) >= 0 || asks(part, ...kindWords);
        const isBehind = isLast && takesAway.lastIndexOf(true) < index;
        return isAsked && !takesAway[index] && (isBehind || saysIn(code, 'add', part));
      }) && takesAway.includes(true)
    );
  };
  const turnIn = (part: string) => {
    // Just the words between the first two place signs count, so a "before" elsewhere in the part
    // doesn't set their order.
    const between = part.split(placeSign)[1] ?? '';
    return (['before', 'after'] as const).find((side) => saysIn(code, side, between)) ?? null;
  };
  // Gathers what a part says into the form that `ordersIn` understands. `told` is an hour known
  // from the reasons, and `parts` are the pieces that were joined into `part`; a single one is its
  // own list.
  const read = (part: string, told: Read['told'], parts = [part]): Read => {
    const said = wordsSaid(code, withoutOnly(part, code).replace(/(?:half|quarter) past/g, ' '));
    // "At one" is an hour.
    if (clocksSaid(part).length) said.delete('one');
    const signs = [...part.matchAll(placeSign)];
    const places = [...new Set(signs.map(([sign]) => placeAt(sign, marked.places)))].map(
      (found) => ({ found, at: standing(found.place.id) }),
    );
    const rest = part.replace(placeSign, ' ');
    // A length of time is read just where no clock is said, so `clocks` and `span` are never both
    // filled.
    const isTimed = countsTime(rest) && !clocksSaid(rest).length;
    return {
      said,
      places,
      old: oldOf(part, places),
      clocks: clocksSaid(rest),
      span: isTimed ? spanIn(rest) : null,
      shift: daysCounted(rest),
      kinds: kindWords.flatMap((kind) => (asks(rest, kind) ? (english[kind] ?? kind) : [])),
      days: scope.daysIn(part),
      hasCoffee: asks(rest, 'coffee'),
      isLatest: part.includes(latestSign),
      isJoined: parts.length > 1,
      turn: turnIn(part),
      isMixed: isMixed(parts),
      told,
    };
  };
  /** "Swap the tower for the castle", unlike "swap the tower and the castle" */
  const oldInLatin = (part: string, one: Read['places'][number], other: typeof one) => {
    // "The castle instead of the tower": the first sign behind "instead of" is the tower, so the
    // tower goes. Without those words, an exchange gives up the place named first. Failing that,
    // something must be dropped or swapped and exactly one of the two must stand in the plan; that
    // one goes.
    const from = spotIn(code, 'insteadOf', part);
    const behind = [...part.matchAll(placeSign)].find(({ index }) => index > from);
    if (from >= 0) return behind ? placeAt(behind[0], marked.places) : null;
    const isSwap = saysIn(code, 'swap', part);
    const isTurn =
      saysIn(code, 'replace', part) || (isSwap && / (?:for|gegen|por|contre) /.test(part));
    if (isTurn) return one.found;
    // "No gardens, let's go to the church", but not "drop the gardens and add the church"
    const isGone =
      saysIn(code, 'remove', part) && (asks(part, 'instead') || !saysIn(code, 'add', part));
    if ((one.at === null) === (other.at === null) || !(isGone || isSwap)) return null;
    return (one.at === null ? other : one).found;
  };
  /** Which of two places makes room: that which stands in the plan, or else that which is said so. */
  const oldOf = (part: string, places: Read['places']) => {
    const [one, other] = places;
    if (!one || !other) return null;
    if (!isEastern(code)) return oldInLatin(part, one, other);
    // "No garden, let's go to the church": only one of them can go.
    const isOneThere = (one.at === null) !== (other.at === null);
    const isOther =
      saysIn(code, 'insteadOf', part) ||
      saysIn(code, 'replace', part) ||
      (isOneThere &&
        !added.test(part) &&
        (['remove', 'swap', 'not'] as const).some((word) => saysIn(code, word, part)));
    if (!isOther) return null;
    if ((one.at === null) !== (other.at === null)) return (one.at === null ? other : one).found;
    // Both places are in the plan or neither is, once the line above has been passed. With neither
    // there, nothing can make room.
    if (one.at === null) return null;
    const instead = spotIn(code, 'insteadOf', part);
    // With both in the plan, the first named goes, except where "instead of" stands before its
    // place, as in Chinese; then it is the one behind those words.
    if (instead < 0 || code === 'ja' || code === 'ko') return one.found;
    const next = [...part.matchAll(placeSign)].find(({ index }) => index > instead);
    return next ? placeAt(next[0], marked.places) : null;
  };
  // A shift, a coffee or the latest sign is not looked at here, so a part with nothing else still
  // counts as empty.
  const isEmpty = ({ said, places, clocks, kinds, days: named, span }: Read) =>
    !places.length &&
    !clocks.length &&
    !kinds.length &&
    !named &&
    !span &&
    [...said].every((word) => idle.includes(word));

  /** "Keep the tower" */
  const keepsPlace = (part: string) => {
    // The places are handed on as an empty list, so that `isEmpty` judges the rest: "keep the
    // tower" passes, but not with an hour or a day beside it.
    const { places, said, ...rest } = read(part, null);
    const isOther = [...said].some((word) => word !== 'stay' && word !== 'everything');
    return (
      places.length > 0 && said.has('stay') && !isOther && isEmpty({ ...rest, said, places: [] })
    );
  };
  const saysOnlyDays = (part: string) => {
    const { days: named, ...rest } = read(part, null);
    // "The bridge, on Wednesday evening"
    const isWhen = (['forenoon', 'afternoon', 'evening'] as const).some((one) =>
      rest.said.has(one),
    );
    return !!named && !isWhen && isEmpty({ ...rest, days: null }) && !strangeIn(part, code).length;
  };

  // The last three fields serve to find a day for orders without one, and are taken off before the
  // orders are returned.
  const orders: (OrderRead & { sentence: number; isThatDay: boolean; there: number | null })[] = [];
  const toldDays: (number[] | null)[] = [];
  // A full stop ends a sentence just before a space or at the end of the text, so "9.30" isn't
  // torn apart.
  const sentences = (isEastern(code) ? scope.text : withHours(scope.text))
    .split(/(?:[.](?= |$)|[!?;。؟])+/u)
    .filter((one) => /[\p{L}\ue000-\uefff]/u.test(one));
  // These two outlive their sentence: an hour or a meal told in one is still known when the next
  // is read, until another is told.
  let toldClock: Read['told'] = null;
  let toldMeal: Meal | null = null;
  for (const [sentence, whole] of sentences.entries()) {
    const { told, rest } = withoutReasons(whole, code);
    const parts = partsIn(rest, code).filter((part) => /[\p{L}\p{N}\ue000-\uefff]/u.test(part));
    // Outside the eastern languages a remark that yields an order is still read as a request. What
    // merely says why needs company: one part in one sentence makes 1 + 1 = 2 and is not set aside
    // by that rule, while a second part or sentence makes 3.
    const isTelling = (part: string) =>
      isOfJourney(part) ||
      (isEastern(code) &&
        (spotIn(code, 'telling', part.trim()) === 0 || isHabit(part) || isRecalled(part))) ||
      ((spotIn(code, 'telling', part.trim()) === 0 || isRemark(part)) &&
        !ordersIn(read(part, null))) ||
      (parts.length + sentences.length > 2 &&
        tellsWhy(part, code) &&
        !clocksSaid(part).length &&
        !ordersIn(read(part, null)));
    // The filter also adds to `told`, so the hour, the meal and the days must be taken from it
    // afterwards.
    const asked = parts.filter((part) => {
      if (!isTelling(part)) return true;
      told.push(part);
      return false;
    });
    toldClock = told.flatMap((part) => clocksSaid(part)).at(-1) ?? toldClock;
    // "We're invited on Monday evening, no restaurant please"
    if (told.some((part) => saysIn(code, 'dinner', part) || saysIn(code, 'evening', part)))
      toldMeal = 'dinner';
    else if (told.some((part) => saysIn(code, 'lunch', part))) toldMeal = 'lunch';
    // The last told part that names days wins. Without one, the days of the sentence before carry
    // on.
    toldDays[sentence] =
      told.map((part) => scope.daysIn(part)).findLast(Boolean) ?? toldDays[sentence - 1] ?? null;
    const left: string[] = [];
    for (const part of asked) {
      if (!isEastern(code) && asked.length > 1 && keepsPlace(part)) continue;
      // "The castle in the afternoon, we'd like to shop in the morning"
      const isPlaced = part.search(placeSign) < 0 && asked.join().search(placeSign) >= 0;
      if (isPlaced && saysIn(code, 'ownTime', part) && !clocksSaid(part).length) continue;
      // "Keep Thursday, but…"
      if (
        !isEastern(code) &&
        asked.length > 1 &&
        saysOnlyDays(part) &&
        saysIn(code, 'stay', part)
      ) {
        // The orders share this one array, so a day added here is also kept for those found
        // before.
        scope.kept.push(...(scope.daysIn(part) ?? []));
        continue;
      }
      // "…but only in Rome" is about all of the sentence.
      if (!isEastern(code) && part !== asked[0] && saysOnlyDays(part))
        toldDays[sentence] = scope.daysIn(part);
      // "午後は休みたい、水曜"
      else if (!isEmpty(read(part, toldClock)) || (isEastern(code) && ordersIn(read(part, null))))
        left.push(part);
      else if (isNameAlone(part) || !isReason(part, code, asked.length === 1)) return unread;
    }
    // Takes the longest run of up to four parts that gives an order, then goes on behind it.
    // Longer runs come first because "dinner" and "at eight" may belong together across a comma.
    for (let from = 0; from < left.length;) {
      let found: Order[] | null = null;
      let to = Math.min(left.length, from + 4);
      let joined = '';
      // "Lunch at one, in the evening at eight"
      const mealBefore = /^(?:lunch|dinner)(?= at )/.exec(orders.at(-1)?.text ?? '')?.[0] as Meal;
      for (; to > from && !found; to -= 1) {
        const several = left.slice(from, to);
        joined = several.join(', ');
        const now = read(joined, toldClock, several);
        found = ordersIn({ ...now, mealBefore, toldMeal });
      }
      // "No church, but a museum" asks for more than to take something away.
      if (
        !found &&
        isEastern(code) &&
        isMixed(left) &&
        !asks(left.join(' '), 'add', 'change', 'replace', 'swap')
      )
        return [unclear];
      // An order was found, yet words that nobody has understood remain beside it, and they might
      // change its meaning.
      if (
        !found ||
        isPartOfName(joined, code) ||
        isUnread(joined, code) ||
        strangeIn(joined, code).length
      )
        return unread;
      const now = read(joined, null);
      const isCounted = now.clocks.length > 0 || now.span !== null || now.shift !== null;
      // A number that we have no meaning for may be an hour.
      if (isEastern(code) && /\d/.test(joined) && !isCounted) return unread;
      const numbers = joined.match(/\d+(?::\d+)?/g) ?? [];
      // "10:30" is one number. Two numbers with one hour read give 2 > 1, so it is asked back
      // which is meant; a single number passes here.
      if (code === 'ar' && numbers.length > Math.max(1, now.clocks.length)) return [unclear];
      const said = wordsSaid(code, joined);
      const own = scope.daysIn(joined);
      // "Every day" leaves out the days that are over and those to be kept. Days named in the same
      // words go before it.
      const all = said.has('eachDay')
        ? plan.days.flatMap((day, index) =>
            isOver(day, telling) || scope.kept.includes(index) ? [] : [index],
          )
        : null;
      const isThatDay = said.has('sameDay');
      const days = own ?? all;
      const [place, another] = now.places;
      // With two places it would be open whose day is meant, so neither gives one.
      const there = another ? null : (place?.at ?? null);
      const isWide = own ? scope.isWide(joined) : !!all;
      for (const order of found)
        orders.push({ ...order, days, kept: scope.kept, isWide, sentence, isThatDay, there });
      // The loop lowers `to` once more after a find. A run of parts 0 and 1 is found with `to` at
      // 2 and leaves it at 1, so the next run starts at 1 + 1 = 2.
      from = to + 1;
    }
  }
  if (!orders.length) return unread;
  return orders.map(({ sentence, isThatDay, there: _there, ...order }, index) => {
    if (order.days || order.hasDay) return order;
    const near = (one: (typeof orders)[number]) => one.sentence === sentence || isThatDay;
    // The nearest earlier order with days comes first, then the next later one, then the told
    // days, then the day at the head of the message, and last that of a place. Neighbours must be
    // in the same sentence, unless the order says "the same day".
    const before = orders.slice(0, index).findLast((one) => one.days && near(one))?.days;
    const next = orders.slice(index + 1).find((one) => one.days && near(one))?.days;
    // "The castle in the afternoon, and a free morning" is about the day of the castle.
    const there = orders.find((one) => one.there !== null && near(one))?.there;
    const usual = at ?? there ?? null;
    return {
      ...order,
      days: before ?? next ?? toldDays[sentence] ?? (usual === null ? null : [usual]),
    };
  });
}

/** What is added may stand anywhere, and not where another place was. */
const added =
  /(?<!\p{L})(?:add|fug|hinzu|anad|agreg|ajout|(?:ا?ضي?ف)(?:وا|ي)?(?!\p{L}))|追加|加え|추가|添加|增加/u;

/** It is asked back. */
const unclear: OrderRead = { text: '', does: () => null, days: null, kept: [] };

/** "…and the Zorblat" */
const isNameAlone = (part: string): boolean => {
  // "And the Zorblat" has three Latin words, fewer than four, and one of them is longer than five
  // letters, so `mayBeName` decides. Without Latin letters the answer is no.
  const said = part.match(/\p{Script=Latin}+/gu) ?? [];
  return said.length < 4 && said.some((word) => word.length > 5 && mayBeName(plainText(word)));
};
