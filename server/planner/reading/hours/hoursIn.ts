import { lately } from '../../../../src/sentences/lately';
import { plainText } from '../../words/plainText';
import { spellOut, spelt } from '../../words/spellOut';
import words from './hourWords.json';

export type HourLanguage = keyof typeof words;

/** A time of the clock in a plain text, in minutes after midnight. */
export interface HourSaid {
  at: number;
  /** "8 pm", "20:00" or "noon", and not "half past eight", which may be in the evening. */
  isExact: boolean;
  index: number;
  length: number;
}

interface HourTable {
  hours: string;
  clock: Record<string, number>;
  /** "8 in the morning", and "下午三点" */
  early?: string;
  late?: string;
  earlyBefore?: string;
  lateBefore?: string;
  /** "早一点" is a bit earlier: only this hour can be a length. */
  lengthOf?: string;
  /** Behind these, a bare number may be an hour: "landing at 15"; but not before `notHour`: "at 15 euros". */
  at?: string;
  notHour?: string;
  /** "From ten to eleven" is an hour, and not ten minutes before one. */
  since?: string;
  /** "Mittags", which may be lunch as well */
  noon?: string;
  /** Behind and before these, it says how long something takes: "deux heures plus tard", "3時間". */
  lengthAfter?: string;
  lengthBefore?: string;
}

const HALF_DAY = 720;
const letter = '\\p{Script=Latin}\\p{Script=Arabic}\\d';
/** Chinese signs begin and end beside any letter: "MoMA八点". */
const begins = `(?:(?<![${letter}][.:,]?)|(?=\\p{Script=Han}))`;
const ends = `(?:(?<=\\p{Script=Han})|(?![${letter}]|[.:,]\\d))`;
const signs = /[.*+?^$()|[\]\\]/g;
const either = (list: string[]) =>
  [...new Set(list.map(plainText))]
    .sort((one, other) => other.length - one.length)
    .map((word) => word.replace(signs, '\\$&'))
    .join('|');

/** The numbers that people say hours with. */
export const hourNumbers = (code: HourLanguage): Map<string, number> =>
  new Map(
    words[code].hours
      .split(/, ?/)
      .flatMap((said, at) => spellOut(said).map((one) => [plainText(one), at + 1] as const)),
  );

interface Clock {
  more: number;
  /** Where a text lacks one of these, its pattern needn't be made: Arabic has a thousand. */
  letters: string[];
  pattern: () => RegExp;
}

function clockOf(more: number, source: string, letters: string[] = []): Clock {
  let pattern: RegExp | undefined;
  return { more, letters, pattern: () => (pattern ??= new RegExp(source, 'gu')) };
}

function readerOf(code: HourLanguage, isBare: boolean): Reader {
  const table: HourTable = words[code];
  const hours = hourNumbers(code);
  const spoken = either([...hours.keys()]);
  const [early, late, earlyBefore, lateBefore, before, after] = [
    table.early,
    table.late,
    table.earlyBefore,
    table.lateBefore,
    table.lengthAfter,
    table.lengthBefore,
  ].map((list) => either(spelt(list ?? '')) || '(?!)');
  const length =
    `(?!(?<=(?:${before}) ?)${table.lengthOf ?? ''})` +
    (table.lengthOf ? `(?!(?:${table.lengthOf}) ?(?:${after}))` : '');
  const clocks = Object.entries(table.clock).flatMap(([short, more]) =>
    spellOut(short).map((clock) => {
      const plain = plainText(clock);
      const core = plain
        .replace(signs, '\\$&')
        .replace('{h}', `(?<hour>[01]?\\d|2[0-4]|${spoken})`)
        .replace('{m}', '(?<minutes>[0-5]\\d)');
      const own = more < 0 && table.since ? `(?<!(?:${either(spelt(table.since))}) )` : '';
      const source =
        `${begins}${own}${length}(?:(?:(?<earlyBefore>${earlyBefore})|(?<lateBefore>${lateBefore})) ?)?${begins}${core}` +
        `(?: ?(?:(?<earlyAfter>${early})|(?<lateAfter>${late})))?${ends}${table.lengthOf ? '' : `(?! ?(?:${after}))`}`;
      return clockOf(more, source, plain.split(/\{[hm]\}/));
    }),
  );
  // "8 pm", "下午三点": an hour needs no other word beside these.
  const bare = `(?<![${letter}][.:,]?)(?<hour>1?\\d|${spoken}) ?(?:(?<earlyAfter>${early})|(?<lateAfter>${late}))(?![${letter}])`;
  clocks.push(clockOf(0, bare));
  // "830pm"
  const short = `(?<![${letter}][.:,]?)(?<hour>1?\\d)(?<minutes>[0-5]\\d) ?(?:(?<earlyAfter>${early})|(?<lateAfter>${late}))(?![${letter}])`;
  clocks.push(clockOf(0, short));

  // "Landing at 15", "by nine"
  const alone = `(?<=(?<!\\p{L})(?:${either(spelt(table.at ?? '')) || '(?!)'}) ?)(?<hour>[01]?\\d|2[0-4]|${spoken})(?=$| ?[,;!?،.](?!\\d)| ?\\p{L})(?! ?(?:${after}|${either(spelt(table.notHour ?? '')) || '(?!)'})(?!\\p{L}))`;
  const noon = `(?<!\\p{L})(?:${either(spelt(table.noon ?? '')) || '(?!)'})(?!\\p{L})`;
  if (isBare) {
    clocks.push(clockOf(0, alone));
    clocks.push(clockOf(HALF_DAY, noon));
  }

  return (plain) => {
    const likely = clocks.filter(({ letters }) => letters.every((each) => plain.includes(each)));
    const found = likely.flatMap(({ more, pattern }) =>
      [...plain.matchAll(pattern())].map((match): HourSaid => {
        const { hour, minutes = '0', ...said } = match.groups ?? {};
        const counted = hour === undefined ? 0 : (hours.get(hour) ?? Number(hour));
        const at = counted * 60 + Number(minutes) + more;
        const isLate = !!(said['lateBefore'] ?? said['lateAfter']);
        const isEarly = !!(said['earlyBefore'] ?? said['earlyAfter']);
        const half = isLate && at < HALF_DAY ? HALF_DAY : isEarly && at >= HALF_DAY ? -HALF_DAY : 0;
        return {
          at: (at + half) % (2 * HALF_DAY),
          isExact: isLate || isEarly || at >= HALF_DAY + 60 || !hour || hour.startsWith('0'),
          index: match.index,
          length: match[0].length,
        };
      }),
    );
    return found
      .sort((one, other) => other.length - one.length || one.index - other.index)
      .reduce<HourSaid[]>((all, one) => {
        const isFree = all.every(
          ({ index, length }) => one.index >= index + length || index >= one.index + one.length,
        );
        return isFree ? [...all, one] : all;
      }, [])
      .sort((one, other) => one.index - other.index);
  };
}

type Reader = (plain: string) => HourSaid[];
const readers = new Map<string, Reader>();

/** Every time of the clock that a plain text names, in its order: "half past eight", "20 h 30", "三点一刻". */
export function hoursIn(plain: string, code: HourLanguage, { isBare = false } = {}): HourSaid[] {
  const key = `${code} ${isBare}`;
  const reader = readers.get(key) ?? lately(readerOf(code, isBare));
  readers.set(key, reader);
  return reader(plain);
}
