import { clocksIn } from '../../../../src/wording/clocks';
import { numberOf, numberSource, wordsOf } from '../../../planner/words/lexicon';
import { askedAt, asks, patternsOf } from './changeWords';
import { withoutDays } from './daysNamed';

const NOON = 720;

/** How a time was said: "9 am" is in the morning, "9:00" likely so, and "nine" may be either. */
type Said = 'exactly' | 'onClock' | 'barely';

/** A time of the clock, or how much later than planned; in minutes. */
export type HourAsked = { at: number; said: Said } | { by: number };

/** "09:00", "9 am", "上午9点" */
const exactly = /^0\d|a\.?m|上午|早上|午前|오전/;

const arabicHours = ['الواحده', 'الثانيه', 'الثالثه', 'الرابعه', 'الخامسه', 'السادسه'].concat([
  'السابعه',
  'الثامنه',
  'التاسعه',
  'العاشره',
  'الحاديه عشره',
  'الثانيه عشره',
]);
const arabicHour = [...arabicHours].reverse().join('|');
const number = `(?<!\\d)(${numberSource}|eins|${arabicHour})`;

const half =
  /half an hour|halbe stunde|demi[- ]?heure|media hora|半个?(?:小时|钟头)|半時間|반 ?시간|نصف? ساعه/u;
const hour =
  '(?:hours?|stunden?|heures?|horas?|个?小时|个?钟头|時間|시간|(?<!\\p{L})ب?ساع(?:ه|ات|تين))(?!\\p{Script=Latin}{3})';
const [hours, hoursCounted] = [hour, `${number}[ -]?${hour}`].map(
  (source) => new RegExp(source, 'u'),
);
/** "自由時間3時間" are three. */
const hoursIn = (plain: string) => hoursCounted!.exec(plain) ?? hours!.exec(plain);
const minutes = new RegExp(`${number}[ -]?(?:minut\\p{L}*|分钟|分(?!の)|분|دق\\p{L}+)`, 'u');

const partly = '(?:half past |halb |quarter (?:past|to) |viertel (?:nach|vor) )';

/** "Um neun wäre besser": an hour, whatever follows, unless that is counted: "um zwei Stunden", "a las dos iglesias". */
const counted = patternsOf('stops', 'museums', 'worship', 'gardens', 'castles', 'parks', 'markets');
const hourBefore = `(?<!\\p{L})(?:um|at|a las?|para las?|الساعه|للساعه) ?${partly}?${number}(?! ?(?:stunden?|minuten?|tagen?|wochen?|hours?|minutes?|${counted})(?!\\p{L}))`;

/** "To eight", "à huit heures", "八点": a bare number is an hour behind these, unless it counts something. */
const clock = [
  `(?<!\\p{L})(?:to|till|until|for|at|by|um|auf|gegen|a|vers|pour|a las?|para las?|الساعه|للساعه|الي|ساعه) ?${partly}?${number}(?! ?(?!uhr|heures?|h(?!\\p{L})|o'?clock|[ap]m|et demi|et quart|moins le|y media|y cuarto|menos cuarto|والنصف|والربع|الا ربع|please|bitte|instead|day \\d|today|tonight|heute|stp|porfa|than|rather|not|essen|als|statt|nicht|que|pas|au lieu|no|en vez|من|لو|بدل)[\\p{L}\\d])`,
  hourBefore,
  `(?<!\\p{L})في (${arabicHour})(?! (?!مساء|صباحا|والنصف|والربع)\\p{L})`,
  `${number} ?[点點時시](?!間|간)`,
].join('|');
const easternHours =
  /[\d\p{L}] ?(?:[点點時](?!間)|시(?!간)).*?([\d一二两三四五六七八九十]+ ?[点點時](?!間).*|(?<= )[\d\p{L}]+ ?시(?!간).*)$/u;
/** "Quarter past", "halb" and their like before an hour, and "y cuarto" behind it, in minutes. */
const minutesBefore: [RegExp, number][] = [
  [/half past/, 30],
  [/quarter past|viertel nach/, 15],
  [/quarter to|viertel vor/, -15],
  [/halb /, -30],
];
const minutesAfter: [RegExp, number][] = [
  [/^ ?(?:点|時|时|點|시)? ?(?:半|반|et demie?|y media|والنصف)/, 30],
  [/^ ?(?:heures? )?(?:一刻|et quart|y cuarto|والربع)/, 15],
  [/^ ?(?:heures? )?(?:moins le quart|menos cuarto|الا ربعا?)/, -15],
];
const offsetIn = (table: [RegExp, number][], text: string) =>
  table.find(([pattern]) => pattern.test(text))?.[1] ?? 0;

const anyClock = new RegExp(clock, 'gu');
/** "À midi" is an hour, and "apres-midi" a part of the day. */
const atNoon = new RegExp(`(?<!apres[- ])${patternsOf('noon')}`, 'gu');

/** A time of the clock, and where a text says it. */
export interface ClockSaid {
  at: number;
  said: Said;
  index: number;
}

/** "晚一点" is a bit later, and "午饭一点" lunch at one. */
const aBit =
  /(?<=[早晚快慢])[点點](?!\d)|(?<![午上饭餐在到改至于成为是天日十，,、 ])一[点點](?![\d半钟鐘])/gu;

/** Every time of the clock that a text names, in its order. */
export function clocksSaid(text: string): ClockSaid[] {
  const plain = text
    .replace(aBit, (all) => ' '.repeat(all.length))
    // "21 h 30"
    .replace(/(?<=\d) h (?=\d\d(?!\d))/g, 'h');
  const exact = clocksIn(plain)
    .filter(({ index, length }) => !/^.?[間간]/u.test(plain.slice(index + length)))
    .map(({ minutes: at, index, length }): ClockSaid & { end: number } => {
      const rest = plain.slice(index);
      const offset = at % 60 === 0 ? offsetIn(minutesAfter, plain.slice(index + length)) : 0;
      // "9 Uhr morgens", "9 h du matin"
      const isExact = exactly.test(rest.slice(0, length).trim()) || asks(rest, 'forenoon');
      const said = isExact ? 'exactly' : 'onClock';
      return { at: at + offset, said, index, end: index + length };
    });
  const bare = [...plain.matchAll(anyClock)].flatMap((found): ClockSaid | [] => {
    const { 0: all, index } = found;
    const word = found.slice(1).find(Boolean);
    const hour = word === 'eins' ? 1 : word ? arabicHours.indexOf(word) + 1 || numberOf(word) : 0;
    const isKnown = exact.some((one) => one.index < index + all.length && index < one.end);
    if (!hour || hour > 24 || isKnown) return [];
    const offset =
      offsetIn(minutesBefore, all) || offsetIn(minutesAfter, plain.slice(index + all.length));
    const at = hour * 60 + offset;
    return { at, said: asks(plain.slice(index), 'forenoon') ? 'exactly' : 'barely', index };
  });
  const noon = [...plain.matchAll(atNoon)].map(({ 0: all, index }): ClockSaid => {
    const at = NOON + offsetIn(minutesAfter, plain.slice(index + all.length));
    return { at, said: 'exactly', index };
  });
  return [...exact, ...bare, ...noon].sort((one, other) => one.index - other.index);
}

/** Whether a text counts hours or minutes, as "時間" alone doesn't. */
export const countsTime = (plain: string): boolean =>
  half.test(plain) || /ساعتين/.test(plain) || !!(minutes.exec(plain) ?? hoursIn(plain))?.[1];

/** "An hour", "30 minutes" */
export function spanIn(said: string): number | null {
  // "三十分"
  const plain = said.replace(
    /([二三四五이삼사오])[十십](?= ?[分분])/gu,
    (_all, digit: string) => `${('二三四五이삼사오'.indexOf(digit) % 4) + 2}0`,
  );
  if (half.test(plain)) return 30;
  const [few, many] = [minutes.exec(plain), hoursIn(plain)];
  if (few) return numberOf(few[1]!);
  return many ? 60 * (/ساعتين/.test(many[0]) ? 2 : numberOf(many[1] ?? '1') || 1) : null;
}

const someDays = new RegExp(`${numberSource} ?(?:${wordsOf('day')}|${wordsOf('week')})`, 'u');

/** The hour to which a request moves something: "to eight", "an hour later", "earlier". */
export function hourAsked(plain: string): HourAsked | null {
  // "晚饭" is dinner, and nothing late.
  const rest = plain.replace(/[早晚][饭餐]|晩ご?飯/gu, ' ');
  const isEarlier = asks(rest, 'earlier') && !asks(rest, 'later');
  // "七時の夕食を六時半に" says last what is wanted.
  const last = easternHours.exec(plain)?.[1];
  const [clock] = clocksSaid(last ?? plain);
  if (clock) return { at: clock.at, said: clock.said };
  // "Two hours for lunch" is how long it takes.
  if (!asks(rest, 'earlier', 'later', 'move', 'lateStart')) return null;
  // "The castle a day later" is about no hour.
  if (spanIn(plain) === null && someDays.test(withoutDays(plain))) return null;
  const span = spanIn(plain) ?? (asks(rest, 'earlier', 'later') ? 60 : null);
  return span === null ? null : { by: isEarlier ? -span : span };
}

/** "Nothing after nine", "nichts vor zehn Uhr": the hour that ends or begins the day. */
export function edgeOfDay(plain: string, side: 'before' | 'after'): number | null {
  const at = askedAt(plain, side);
  if (at < 0 || !asks(plain, 'cleared', 'remove')) return null;
  const rest = plain.slice(at).replace(new RegExp(`^${patternsOf(side)}`, 'u'), 'a');
  const asked = hourAsked(rest) ?? hourAsked(plain);
  if (!asked || !('at' in asked)) return null;
  const isEvening = side === 'after' && asked.said !== 'exactly' && asked.at < NOON;
  return isEvening ? asked.at + NOON : asked.at;
}
