import { clocksIn } from '../../../src/wording/clocks';
import { numberOf, numberSource } from '../../planner/words/lexicon';
import { asks } from './changeWords';

/** A time of the clock, or how much later than planned; in minutes. */
export type HourAsked = { at: number } | { by: number };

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

/** "To eight", "à huit heures", "八点": a bare number is an hour behind these, unless it counts something. */
const clock = new RegExp(
  [
    `(?<!\\p{L})(?:to|till|until|for|at|by|um|auf|gegen|a|vers|pour|a las?|para las?|الساعه|للساعه|الي|ساعه) ?(?:half past |halb )?${number}(?! ?(?!uhr|heures?|h(?!\\p{L})|o'?clock|[ap]m|et demi|y media|والنصف|please|bitte|instead|day \\d|today|tonight|heute|stp|porfa|من|لو)[\\p{L}\\d])`,
    `${number} ?[点點時시](?!間|간)`,
  ].join('|'),
  'u',
);
const halfPast = /half past|[点點時] ?半|시 ?반|et demie?|y media|والنصف/;

function clockIn(plain: string): number | null {
  const [exact] = clocksIn(plain);
  if (exact && !/^.?[間간]/u.test(plain.slice(exact.index + exact.length))) {
    return exact.minutes + (halfPast.test(plain) && exact.minutes % 60 === 0 ? 30 : 0);
  }
  const found = clock.exec(plain);
  const said = found?.slice(1).find(Boolean);
  const hour = said ? arabicHours.indexOf(said) + 1 || numberOf(said) : 0;
  if (!hour || hour > 24) return null;
  return hour * 60 + (halfPast.test(plain) ? 30 : /halb /.test(found![0]) ? -30 : 0);
}

/** "An hour", "30 minutes" */
export function spanIn(plain: string): number | null {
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
  const at = clockIn(plain);
  if (at !== null) return { at };
  const span = spanIn(plain) ?? (asks(rest, 'earlier', 'later') ? 60 : null);
  return span === null ? null : { by: isEarlier ? -span : span };
}
