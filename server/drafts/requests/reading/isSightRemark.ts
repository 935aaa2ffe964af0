import { anyOf, plainText } from '../../../planner/words/plainText';
import { asks, languageOfRequest } from '../words/changeWords';
import { clocksSaid } from '../words/hourAsked';
import { numberedDays } from '../words/numberedDays';
import { cityOfDay, type Task } from '../plan';
import { aboutDay, doings, plainClause } from '../words/readRequests';
import { callWords } from '../words/sightsMeant';
import { isEastern, isUnread } from './isPartOfName';
import { likeWritten } from './likeWritten';
import { markPlaces, placeSign } from './markPlaces';
import { saysIn, type Code } from './orderWords';
import said from './sightRemarks.json';
import { tellsWhy } from './tellsWhy';
import { strangeIn } from './strangeWords';

const wordsFor = (kind: keyof typeof said) =>
  new RegExp(anyOf(Object.values(said[kind]).flat()), 'u');
const [heard, admired, asked] = [wordsFor('heard'), wordsFor('admired'), wordsFor('asked')];
const crowded = wordsFor('crowded');
/** "The castle on a Friday, never again" tells of another trip. */
const never = wordsFor('never');

const hasSight = (text: string) => text.search(placeSign) >= 0 || asks(text, ...callWords);
const ordersOf = [
  'add',
  'move',
  'remove',
  'replace',
  'swap',
  'insteadOf',
  'only',
  'not',
  'before',
  'after',
  'first',
] as const;
const latin = ['en', 'de', 'fr', 'es'] as const;
const partsOfDay = ['forenoon', 'afternoon', 'evening', 'sunset'] as const;

const less =
  /(?<!\p{L})(?:less|not|isn't|weniger|nicht|moins|pas|menos|no|اقل)(?!\p{L})|少|없|안 |不|没|ない|(?:مش|مو|ليس\p{L}*) (?:زحم|مزدحم)/u;

const compares =
  /(?<!\p{L})(?:then|[a-z]{3,}er(?= then|$| dort| da)|more|less|weniger|besser|moins|plus|mieux|mas|menos|mejor|اكثر|اقل|افضل|احسن)(?!\p{L})|更|比较|最好|より|ほう|方が|더 |덜 /u;
/** A Japanese sentence that says how something is: "夜の橋は何時間でも眺めていられる" */
const says =
  /(?<!(?:た|欲し|ほし|い|よ|良|好)(?:い)?)(?<=[\p{L}\p{Co}]{4})(?:る|た|だ|い|感じ|って)(?:よ|ね|な|わ|の)*$/u;

/** "Ah, the square in the evening…", and not "oh, and the square" */
const sigh =
  /^(?:a+h+|o+h+|a+y|a+ch|m{2,}|あ+|아+|啊|哦|噢|唉|ا+ه) ?[,،、，!！…](?! ?(?:and|also|und|auch|et|y|tambien|و))/u;

/**
 * "I hear the tower is packed", "the bridge at sunset, what photos!": what is heard, admired or thought
 * of a sight asks for nothing, unless another part of the message does.
 */
export function isSightRemark(message: string, task: Omit<Task, 'text' | 'plain' | 'at'>): boolean {
  const text = message.replace(aboutDay, '');
  const plain = likeWritten(plainClause(text));
  if (asked.test(plain) || clocksSaid(plain).length) return false;
  const cities = [...new Set(task.plan.days.map(cityOfDay))].filter((city) => city !== null);
  const marked = markPlaces(plain, cities).text;
  if (!hasSight(marked)) return false;
  if (never.test(plain)) return true;
  const dated = numberedDays({ ...task, text, plain: marked, at: null });
  if ('refused' in dated) return false;
  const parts = dated.plain.split(/[,.;:!?،。、！？؛…]+/u);
  const isCrowd = (part: string) => crowded.test(part) && !less.test(part);
  const isTold = (part: string) =>
    heard.test(part) || admired.test(part) || (hasSight(part) && isCrowd(part));
  const code = languageOfRequest(plain, task.words.language) as Code;
  // The language of so few words is a guess.
  const isStrange = (whole: string) => {
    const part = whole.replace(/day \d+/g, ' ');
    if (code === 'ja' && says.test(part.trim())) return true;
    return isEastern(code)
      ? isUnread(part, code)
      : latin.every((one) => strangeIn(part, one).length > 0);
  };
  const sights = parts.filter(hasSight);
  const isSigh = sigh.test(plain) && !/day \d/.test(dated.plain);
  if (isSigh || parts.some(isTold)) {
    // "The castle on Monday, they say it's quiet then" is a request with its reason.
    // "The castle on Monday, they say it's packed"
    if (parts.some((part) => isCrowd(part) && heard.test(part) && !/day \d/.test(part)))
      return true;
    const isWhen = (part: string) =>
      /day \d/.test(part) ||
      (!isSigh && !admired.test(marked) && partsOfDay.some((time) => saysIn(code, time, part)));
    return !sights.some((part) => !isTold(part) && isWhen(part));
  }
  const isOrder = (part: string) =>
    asks(part, ...doings) || ordersOf.some((word) => saysIn(code, word, part));
  // "…, it's cooler then"
  const isWhy = (part: string) =>
    compares.test(part) ||
    tellsWhy(part, code) ||
    /day \d/.test(part) ||
    saysIn(code, 'because', part) ||
    partsOfDay.some((time) => saysIn(code, time, part));
  const isOnlyNamed = (part: string) => !/[\p{L}\d]{4}|day \d/u.test(part.replace(placeSign, ' '));
  const isThought = (part: string) =>
    isStrange(part) ||
    (isOnlyNamed(part) && parts.some(isStrange)) ||
    (!/day \d/.test(part) && parts.some((one) => !hasSight(one) && isStrange(one) && !isWhy(one)));
  return !parts.some(isOrder) && sights.some(isThought);
}

/** "The museum on Tuesday, I hear it's quieter then" without what is only heard of it. */
export function withoutHearsay(message: string): string {
  const parts = message.split(/(?<=[,،、，])/u);
  const left = parts.filter((part, at) => {
    const plain = plainText(part);
    const isMore = clocksSaid(plain).length > 0 || asked.test(plain) || asks(plain, ...callWords);
    return !at || isMore || !heard.test(plain) || /\p{Lu}/u.test(part.trim().slice(2));
  });
  return left.length === parts.length ? message : left.join('').replace(/[,،、， ]+$/u, '');
}
