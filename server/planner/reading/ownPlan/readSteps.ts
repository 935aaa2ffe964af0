import type { Step } from './ownPlan.types';

const apart =
  /\s*(?:[,;、،。]|→|➜|->|=>)\s*|\s+[-–—+&/|]\s+|(?<=\p{L}{3})\.\s+|\s+(?:then|dann|puis|luego)\s+/u;
const outsideBrackets = new RegExp(`(?:${apart.source})(?![^(]*\\))`, 'u');
const brackets = /\(([^)]+)\)/;

const half = '(上午|早上|午前|오전|下午|晚上|午後|오후)? ?';
const hour =
  '(\\d{1,2})(?:[:.h](\\d\\d)|h(?!\\p{L})| ?[点點時시](?: ?(\\d\\d?) ?[分분])?|(?= ?(?:[ap]\\.?m|uhr)))';
const mark = ' ?(a\\.?m\\.?|p\\.?m\\.?|uhr|h)?(?![\\p{Script=Latin}\\d€$£%])';
const clock = `${half}(?<!\\d)${hour}${mark}`;
const span = new RegExp(
  `(?:(?:at|um|ab|from|à|a las|kl) |\\()?${clock}(?: ?(?:-|to|bis|à|a|から) ?${clock})?\\)?`,
  'iu',
);

const anyClock = new RegExp(clock, 'giu');

/** Every time of the clock in a text, in minutes after midnight. */
export const clocksIn = (text: string) =>
  [...text.matchAll(anyClock)].flatMap((found) => {
    const minutes = minutesOf(found.slice(1, 6));
    return minutes === null ? [] : [{ minutes, index: found.index, length: found[0].length }];
  });

function minutesOf(parts: (string | undefined)[]): number | null {
  const [part = '', hours, minutes, other, said = ''] = parts;
  if (hours === undefined) return null;
  const isLate = /下午|晚上|午後|오후/.test(part) || /^p/i.test(said);
  const isEarly = /^a/i.test(said);
  const of12 = Number(hours) % 12;
  const read =
    (isLate ? of12 + 12 : isEarly ? of12 : Number(hours)) * 60 + Number(minutes ?? other ?? 0);
  return read < 1440 ? read : null;
}

/** What a line tells to do, each with its time: "9:00 Colosseum, 12:30 lunch in Monti". */
export function readSteps(line: string): Step[] {
  return line
    .replace(/\s*[-–—]\s*(?=\d{1,2}(?:[:.h]\d\d| ?[ap]m))/giu, '-')
    .split(outsideBrackets)
    .flatMap((piece) => {
      const found = span.exec(piece);
      const from = found && minutesOf(found.slice(1, 6));
      const said = from === null ? piece : piece.replace(found![0], ' ');
      const remark = brackets.exec(said)?.[1]!.trim() ?? '';
      const text = said
        .replace(brackets, ' ')
        .replace(/\s+/g, ' ')
        .replace(/^[\s:.)–—-]+|[\s:.(–—-]+$/g, '');
      const to = from === null ? null : minutesOf(found!.slice(6, 11));
      return text ? [{ text, said: piece.trim(), from, to, remark }] : [];
    });
}
