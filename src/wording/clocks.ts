const half = '(上午|早上|午前|오전|下午|晚上|午後|오후)? ?';
const hour =
  '(\\d{1,2})(?:[:.h](\\d\\d)|h(?!\\p{L})| ?[点點時시](?: ?(\\d\\d?) ?[分분])?|(?= ?(?:[ap]\\.?m|uhr)(?!\\p{L})))';
const mark = ' ?(a\\.?m\\.?|p\\.?m\\.?|uhr|h)?(?![\\p{Script=Latin}\\d€$£%])';

/** One time of the clock, with five groups for `clockMinutes`. To be read with the flags "iu". */
export const CLOCK = `${half}(?<!\\d)${hour}${mark}`;

const anyClock = new RegExp(CLOCK, 'giu');

/** Every time of the clock in a text, in minutes after midnight. */
export const clocksIn = (text: string) =>
  [...text.matchAll(anyClock)].flatMap((found) => {
    const minutes = clockMinutes(found.slice(1, 6));
    return minutes === null ? [] : [{ minutes, index: found.index, length: found[0].length }];
  });

export function clockMinutes(parts: (string | undefined)[]): number | null {
  const [part = '', hours, minutes, other, said = ''] = parts;
  if (hours === undefined) return null;
  const isLate = /下午|晚上|午後|오후/.test(part) || /^p/i.test(said);
  const isEarly = /^a/i.test(said);
  const of12 = Number(hours) % 12;
  const read =
    (isLate ? of12 + 12 : isEarly ? of12 : Number(hours)) * 60 + Number(minutes ?? other ?? 0);
  return read < 1440 ? read : null;
}
