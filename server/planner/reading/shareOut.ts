import { has, wordsOf } from '../words/lexicon';

/** The days of a place that gets what is left, and nobody says how much that is. */
const usualRest = 3;
const theRest = new RegExp(
  `${wordsOf('theRest')}(?<ofWeek>(?: \\p{L}+){0,2} ?${wordsOf('week')})?`,
  'u',
);

const halves = new RegExp(wordsOf('half'), 'gu');

/** A length that a request names, and where. */
interface Named {
  days: number;
  isNights: boolean;
  index: number;
}

const sum = (lengths: Named[]) => lengths.reduce((days, each) => days + each.days, 0);

/**
 * The days of each place, where the whole is shared out: "10 days: 4 nights Lisbon, the rest Porto",
 * "split evenly". `total` is what the dates say.
 */
export function shareOut(
  text: string,
  lengths: Named[],
  places: number,
  total: number | null,
): number[] | null {
  // "Half in Lisbon, half in Porto"
  const isHalved = places === 2 && [...text.matchAll(halves)].length === 2;
  if (isHalved || has(text, 'evenly')) {
    const days = total ?? Math.max(0, ...lengths.map((each) => each.days));
    const share = (_: unknown, at: number) => Math.floor((days + places - 1 - at) / places);
    return days < places ? null : Array.from({ length: places }, share);
  }
  const rest = theRest.exec(text);
  if (!rest) return null;
  const said = lengths.filter(
    ({ index }) => index < rest.index || index >= rest.index + rest[0].length,
  );
  const whole = total === null && said.length === places ? longest(said) : null;
  const named = said.filter((each) => each !== whole);
  const all = total ?? whole?.days ?? (rest.groups?.ofWeek ? 7 : null);
  if (named.length !== places - 1) return null;
  // The day after a night belongs to the next place.
  const stays = named.map((each) => ({ ...each, days: each.days - Number(each.isNights) }));
  const left = all === null ? usualRest : all - sum(stays);
  if (left < 1) return null;
  const at = named.filter(({ index }) => index < rest.index).length;
  return [
    ...stays.slice(0, at).map(({ days }) => days),
    left,
    ...stays.slice(at).map(({ days }) => days),
  ];
}

const longest = (lengths: Named[]) =>
  lengths.reduce((one, other) => (other.days > one.days ? other : one));
