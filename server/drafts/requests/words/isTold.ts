import { countryNames } from '../../../planner/words/countryNames';
import { has } from '../../../planner/words/lexicon';
import { anyOf } from '../../../planner/words/plainText';
import { asks, type ChangeWord } from './changeWords';
import { clocksSaid } from './hourAsked';
import toldWords from './toldWords.json';

const wordsFor = (kind: keyof typeof toldWords) => anyOf(Object.values(toldWords[kind]).flat());
const listOf = (kind: keyof typeof toldWords) => new RegExp(wordsFor(kind), 'u');
const [order, habit, thereIs] = [listOf('order'), listOf('habit'), listOf('thereIs')];
const [exclaims, transport, past] = [listOf('exclaims'), listOf('transport'), listOf('past')];
/** "My brother eats at nine", "Am Freitag haben meine Eltern frei" */
const person = new RegExp(`^(?:${wordsFor('whose')} ?)*${wordsFor('person')}(?!'s)`, 'u');

const changes = [
  'add',
  'keep',
  'more',
  'move',
  'remove',
  'replace',
  'swap',
  'wish',
  'later',
  'earlier',
] as const satisfies ChangeWord[];
/** What somebody who is named may need. */
const needs = [
  'calmer',
  'cheaper',
  'indoors',
  'lateStart',
  'lessWalking',
  'rest',
] as const satisfies ChangeWord[];

let countries: RegExp | null = null;

/** "Lunch is at two in Spain" */
function isElsewhere(plain: string): boolean {
  countries ??= new RegExp(
    `(?:(?<!\\p{L})(?:in|en|au|aux|في) |在|^)${anyOf([...countryNames().values()].flat())}`,
    'u',
  );
  return countries.test(plain);
}

/** "Dinner always at eight", and not "dinner is always at eight" */
const setsHour = (plain: string) =>
  asks(plain, 'dinner', 'lunch', 'food') &&
  clocksSaid(plain).length > 0 &&
  !asks(plain, 'state') &&
  !has(plain, 'we') &&
  !person.test(plain);

/** What has been: "昨日は9時に夕食を食べた" */
const recalled = new RegExp(
  [
    '昨日|昨晩|昨夜|きのう|ゆうべ|昨天|昨晚|前天|어제|어젯밤|그저께',
    '(?<!\\p{L})(?:امس|امبارح|مبارح|البارحه)(?!\\p{L})',
    '(?:よね|よなあ?|잖아요?|더라고?요?|던데요?)$',
    '(?<!やめ|決め|変え|あし|ま|ことにし)た(?:よ|ね|な|わ|けど|んだ|の)*$',
    '(?<!기로 ?)[았었했갔봤왔였났졌샀탔잤](?:어요?|다|습니다|지요?|죠|네요?|음|거든요?)$',
  ].join('|'),
  'u',
);
/** What is only wondered about: "晚饭八点会不会太晚" */
const wondered = new RegExp(
  [
    '(?:遅|早|きつ|高|遠)(?:い|すぎる?)(?:かな|かね|ですか|だろうか|でしょうか|[?？])',
    '(?:늦|이르|빠르|힘들|비싸|멀)(?:나|을까|려나|은가|지 않)',
    '会不会|是不是|算不算|太[晚早贵远累]了?吗',
    '^(?!.*(?:نبدا|نطلع|ممكن)).*(?:متاخر|بدري|بعيد|غالي)\\p{L}* ?[?؟]$',
  ].join('|'),
  'u',
);
export const isRecalled = (plain: string) =>
  recalled.test(plain.replace(/[.!。！…~ㅋㅎㅠ]+$/u, '')) &&
  !asks(plain, 'remove', 'move', 'replace', 'swap');
export const isWondered = (plain: string) => wondered.test(plain);

/** "夕食はいつも8時です", and not "夕食はいつも8時にして" */
export const isHabit = (plain: string) =>
  habit.test(plain) && !order.test(plain) && !setsHour(plain) && !asks(plain, ...changes);

/** "The flight back is on Friday evening at ten": no dinner is meant. */
export const isOfJourney = (plain: string) =>
  transport.test(plain) &&
  clocksSaid(plain).length > 0 &&
  !order.test(plain) &&
  !asks(plain, ...changes, ...needs, 'begin');

/** "It was my grandmother's favourite museum" */
const isPast = (plain: string) =>
  past.test(plain) &&
  !clocksSaid(plain).length &&
  !asks(plain, 'add', 'move', 'remove', 'replace', 'swap', 'later', 'earlier', ...needs);

/** Whether a plain text only tells how things are, and asks for nothing: "my mother always eats at eight". */
export function isTold(text: string): boolean {
  // "晚饭" is dinner, and nothing late.
  const plain = text.replace(/[早晚][饭餐]|晩ご?飯/gu, ' ');
  if (isRecalled(text) || isWondered(text)) return true;
  if (order.test(plain) || /[?？؟]/u.test(plain)) return false;
  if (isPast(plain)) return true;
  if (asks(plain, ...changes)) return false;
  if (exclaims.test(plain) || isOfJourney(plain)) return true;
  return (
    (habit.test(plain) && !setsHour(plain)) ||
    isElsewhere(plain) ||
    (!asks(plain, ...needs) && (thereIs.test(plain) || person.test(plain)))
  );
}
