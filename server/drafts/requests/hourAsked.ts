import { clocksIn } from '../../../src/wording/clocks';
import { numberOf, numberSource } from '../../planner/words/lexicon';
import { askedAt, asks, patternsOf } from './changeWords';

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
const number = `(?<!\\d)(${numberSource}|${arabicHour})`;

const half =
  /half an hour|halbe stunde|demi[- ]?heure|media hora|半个?(?:小时|钟头)|半時間|반 ?시간|نصف? ساعه/u;
const hours = new RegExp(
  `(?:${number}[ -]?)?(?:hours?|stunden?|heures?|horas?|个?小时|个?钟头|時間|시간|(?<!\\p{L})ب?ساع(?:ه|ات|تين))(?!\\p{Script=Latin}{3})`,
  'u',
);
const minutes = new RegExp(`${number}[ -]?(?:minut\\p{L}*|分钟|分(?!の)|분|دق\\p{L}+)`, 'u');

/** "Um neun wäre besser": an hour, whatever follows, unless that is counted: "um zwei Stunden", "a las dos iglesias". */
const counted = patternsOf('stops', 'museums', 'worship', 'gardens', 'castles', 'parks', 'markets');
const hourBefore = `(?<!\\p{L})(?:um|at|a las?|para las?|الساعه|للساعه) ?${number}(?! ?(?:stunden?|minuten?|tagen?|wochen?|hours?|minutes?|${counted})(?!\\p{L}))`;

/** "To eight", "à huit heures", "八点": a bare number is an hour behind these, unless it counts something. */
const clock = new RegExp(
  [
    `(?<!\\p{L})(?:to|till|until|for|at|by|um|auf|gegen|a|vers|pour|a las?|para las?|الساعه|للساعه|الي|ساعه) ?(?:half past |halb )?${number}(?! ?(?!uhr|heures?|h(?!\\p{L})|o'?clock|[ap]m|et demi|y media|والنصف|please|bitte|instead|day \\d|today|tonight|heute|stp|porfa|than|rather|not|essen|als|statt|nicht|que|pas|au lieu|no|en vez|من|لو|بدل)[\\p{L}\\d])`,
    hourBefore,
    `${number} ?[点點時시](?!間|간)`,
  ].join('|'),
  'u',
);
const easternHours =
  /[\d\p{L}] ?(?:[点點時](?!間)|시(?!간)).*?([\d一二两三四五六七八九十]+ ?[点點時](?!間).*|(?<= )[\d\p{L}]+ ?시(?!간).*)$/u;
const halfPast = /half past|[点點時] ?半|시 ?반|et demie?|y media|والنصف/;

function clockIn(plain: string): { at: number; said: Said } | null {
  const [exact] = clocksIn(plain);
  if (exact && !/^.?[間간]/u.test(plain.slice(exact.index + exact.length))) {
    const at = exact.minutes + (halfPast.test(plain) && exact.minutes % 60 === 0 ? 30 : 0);
    const rest = plain.slice(exact.index);
    // "9 Uhr morgens", "9 h du matin"
    const isExact = exactly.test(rest.slice(0, exact.length).trim()) || asks(rest, 'forenoon');
    return { at, said: isExact ? 'exactly' : 'onClock' };
  }
  const found = clock.exec(plain);
  const said = found?.slice(1).find(Boolean);
  const hour = said ? arabicHours.indexOf(said) + 1 || numberOf(said) : 0;
  if (!hour || hour > 24) return null;
  const at = hour * 60 + (halfPast.test(plain) ? 30 : /halb /.test(found![0]) ? -30 : 0);
  return { at, said: asks(plain.slice(found!.index), 'forenoon') ? 'exactly' : 'barely' };
}

/** "An hour", "30 minutes" */
export function spanIn(said: string): number | null {
  // "三十分"
  const plain = said.replace(
    /([二三四五이삼사오])[十십](?= ?[分분])/gu,
    (_all, digit: string) => `${('二三四五이삼사오'.indexOf(digit) % 4) + 2}0`,
  );
  if (half.test(plain)) return 30;
  const [few, many] = [minutes.exec(plain), hours.exec(plain)];
  if (few) return numberOf(few[1]!);
  return many ? 60 * (/ساعتين/.test(many[0]) ? 2 : numberOf(many[1] ?? '1') || 1) : null;
}

/** The hour to which a request moves something: "to eight", "an hour later", "earlier". */
export function hourAsked(plain: string): HourAsked | null {
  // "晚饭" is dinner, and nothing late.
  const rest = plain.replace(/[早晚][饭餐]|晩ご?飯/gu, ' ');
  const isEarlier = asks(rest, 'earlier') && !asks(rest, 'later');
  // "七時の夕食を六時半に" says last what is wanted.
  const last = easternHours.exec(plain)?.[1];
  const at = clockIn(last ?? plain);
  if (at) return at;
  // "Two hours for lunch" is how long it takes.
  if (!asks(rest, 'earlier', 'later', 'move', 'lateStart')) return null;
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
