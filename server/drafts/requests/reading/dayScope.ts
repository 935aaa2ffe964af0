import { languageCodes } from '../../../planner/words/lexicon';
import { closest } from '../../../planner/reading/misspelt';
import { anyOf, plainText } from '../../../planner/words/plainText';
import { tripWords } from '../../../planner/words/tripWords';
import { patternsOf } from '../words/changeWords';
import { dayNoun, dayNumber } from '../words/daysNamed';
import { daysApart, keptDays } from '../words/daysMeant';
import { listedDays } from '../words/listedDays';
import { numberedDays } from '../words/numberedDays';
import { placeSign } from './markPlaces';
import orderWords from './orderWords.json';
import type { Task } from '../plan';

/** Days that a request names together, from 0, and how: by a town, as "the first day", by date, or as all others. */
interface Group {
  by: 'town' | 'number' | 'date' | 'others';
  days: number[];
}

/** Signs that no text holds stand for groups of days. */
const firstSign = 0xe800;
const signs = '[\ue800-\uefff]';
export const daySign = new RegExp(signs, 'gu');

const townOf = ({ record }: Task['plan']['days'][number]) => record.trip_region?.split(', ')[0];

const namesOf = (town: string) => languageCodes.map((code) => tripWords(code).place(town));

const weekdays = ['en', 'de', 'es', 'fr'].flatMap((code) =>
  Array.from({ length: 7 }, (_, at) =>
    plainText(
      new Date(Date.UTC(2024, 0, at + 1)).toLocaleDateString(code, {
        weekday: 'long',
        timeZone: 'UTC',
      }),
    ),
  ),
);

/** "Mitwoch" */
const withWeekdays = (plain: string) =>
  plain.replace(/\p{Script=Latin}{6,}/gu, (word) =>
    weekdays.includes(word) ? word : (closest(word, weekdays) ?? word),
  );

const count = `(?:both|beiden?|los dos|las dos|les deux|${dayNumber})`;
const into = "(?:(?:in|at|of|von|de|du|a|en|por|d'|في|ب) ?)?";
/** "The two days in Florence", "罗马那几天", "يومي فلورنسا" */
const stay = (sign: string) =>
  new RegExp(
    `(?:(?:${count} )?(?:${dayNoun}|يومي|ايام|jours|dias) )?${into}${sign}(?:'s(?= \\p{L}+ ))?(?: ?(?:的|の|那|这|での?|に|에서의?|에서는|일정))?(?:(?: ?${count})? ?(?:几天|[两二三四]天|天|日間|${dayNoun}(?!\\p{L})))?`,
    'gu',
  );
const edge = new RegExp(patternsOf('last', 'first'), 'u');

const leaving = (codes: (keyof typeof orderWords.notThatDay)[]) =>
  anyOf(codes.flatMap((code) => orderWords.notThatDay[code]));
const leftDay = new RegExp(
  `${leaving(['en', 'de', 'es', 'fr', 'zh', 'ar'])} ?${signs}|${signs} ?${leaving(['ja', 'ko'])}`,
  'gu',
);

/** "…and at seven on the other days": all that the text doesn't name. */
const otherDays = new RegExp(anyOf(Object.values(orderWords.otherDays).flat()), 'gu');

/** "The other Florence days" are those that shan't stay as they are. */
const restOf = new RegExp(
  `(?:(?:the|die|den|les|los|las) )?(?:other|rest of(?: the)?|remaining|andere[nr]?|ubrigen|restlichen|autres|reste de|demas|otros) (?=${signs})`,
  'gu',
);

const onwards = new RegExp(
  `(?<!\\p{L})(?:ab|from|as of|starting|a partir de|a partir del|des|desde|desde el)(?: (?:the|dem|le|el))? (${signs})(?: (?:onwards?|on|an))?(?! ?(?:to|bis|a|al|au|hasta) ?${signs})`,
  'gu',
);

/** The days of which a plain text speaks, as signs in it, and those that shall stay as they are. */
export function dayScope(task: Task, plain: string) {
  const { plan } = task;
  const length = plan.days.length;
  const groups: Group[] = [];
  const signOf = (by: Group['by'], days: number[]) =>
    ` ${String.fromCharCode(firstSign + groups.push({ by, days }) - 1)} `;
  const numbered = (by: Group['by']) => (text: string) =>
    text.replace(/day \d+(?: and day \d+)*/g, (said) =>
      signOf(
        by,
        [...said.matchAll(/\d+/g)].map(([number]) => Number(number) - 1),
      ),
    );

  // "Lass Montag, wie er ist"
  let text = withWeekdays(plain.replace(/,(?= (?:so )?(?:wie|as|comme|tel|como) )/g, ''));
  const towns = [...new Set(plan.days.flatMap((day) => townOf(day) ?? []))];
  const spots: { town: string; sign: string }[] = [];
  for (const town of towns.length > 1 ? towns : []) {
    const days = plan.days.flatMap((day, at) => (townOf(day) === town ? [at] : []));
    const sign = signOf('town', days);
    const marked = text.replace(new RegExp(anyOf(namesOf(town)), 'gu'), sign);
    if (marked !== text) spots.push({ town, sign: sign.trim() });
    text = marked;
  }
  text = text.replace(/\s+/g, ' ');
  for (const { sign } of spots)
    text = text.replace(stay(sign), (all) => (edge.test(all) ? all : ` ${sign} `));
  text = numbered('number')(listedDays(text, length));
  const dated = numberedDays({ ...task, plain: text });
  if ('refused' in dated) return null;
  text = numbered('date')(listedDays(daysApart(dated.plain), length)).replace(/\s+/g, ' ');
  const groupAt = (sign: string) => groups[sign.charCodeAt(0) - firstSign]!;
  const named = new Set([...text.matchAll(daySign)].flatMap(([sign]) => groupAt(sign).days));
  const others = [...plan.days.keys()].filter((day) => !named.has(day));
  if (named.size && others.length) text = text.replace(otherDays, () => signOf('others', others));
  if ([...named].some((day) => !plan.days[day])) return null;
  // "From Wednesday on"
  text = text.replace(onwards, (all, sign: string) => {
    // "Can we see the castle from Monday?" asks for that day.
    if (text.search(placeSign) >= 0) return ` ${sign} `;
    const [first, more] = groupAt(sign).days;
    return first === undefined || more !== undefined || groupAt(sign).by === 'town'
      ? all
      : signOf('others', [...plan.days.keys()].slice(first));
  });
  const kept = new Set<number>();
  // "The church not on Wednesday but on Monday" leaves Wednesday, which doesn't stay as it was.
  const without = text.replace(leftDay, ' ');
  if (text.search(placeSign) >= 0 && without.search(daySign) >= 0) text = without;
  const own = text.replace(keptDays(`${signs}(?:(?: | and )*${signs})*`), (said) => {
    for (const [sign] of said.matchAll(daySign))
      for (const day of groupAt(sign).days) kept.add(day);
    return ' ';
  });

  const isLeft = (day: number) => !kept.has(day);
  /** The days of a part of the text, or null where it names none. */
  const daysIn = (part: string): number[] | null => {
    const days = allIn(part);
    return days?.some(isLeft) ? days.filter(isLeft) : days;
  };
  const allIn = (part: string): number[] | null => {
    const found = [...part.matchAll(daySign)].map(([sign]) => groupAt(sign));
    const there = found.filter(({ by }) => by === 'town').flatMap(({ days }) => days);
    const others = found.filter(({ by }) => by !== 'town');
    if (!others.length) return there.length ? there : null;
    const days = others.flatMap((group) => {
      if (!there.length) return group.days;
      // "The first day in Florence" is none of Rome.
      if (group.by === 'number')
        return group.days.flatMap(
          (day) => there[day === length - 1 && day >= there.length ? there.length - 1 : day] ?? [],
        );
      return group.days.filter((day) => there.includes(day));
    });
    return [...new Set(days)].sort((one, other) => one - other);
  };
  /** "In Florence", "on the other days": some of them may have nothing to change. */
  const isWide = (part: string): boolean => {
    const found = [...part.matchAll(daySign)].map(([sign]) => groupAt(sign));
    return found.length > 0 && found.every(({ by }) => by === 'town' || by === 'others');
  };
  return {
    text: own.replace(restOf, '').replace(/\s+/g, ' ').trim(),
    kept: [...kept],
    daysIn,
    isWide,
    towns: spots,
  };
}
