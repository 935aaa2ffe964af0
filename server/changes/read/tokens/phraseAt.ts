import { isMark } from './token';
import { han, hangul, isBetween, nextHour, push, type Found, type Reading } from './reading';
import { belongs, isStem } from './takenApart';

interface Phrase {
  found: Found;
  end: number;
}

const nouns = ['kind', 'dish', 'part', 'stop', 'the'];
/** "성" is a castle, and "성인" none; no word begins with a particle. */
function isOfLongerWord({ plain, words }: Reading, at: number, found: Found): boolean {
  const { is } = found[0];
  const isFirst =
    !hangul.test(plain[at - 1] ?? '') && /^\p{Script=Hangul}{2}/u.test(plain.slice(at, at + 2));
  const isAlone = words.particles.some((each) => plain.startsWith(each, at + 1));
  return isFirst && (is === '' || (nouns.includes(is) && !isAlone));
}

/** The longest phrase that has a meaning here. */
function longest(reading: Reading, at: number, most: number): Phrase | null {
  const { plain, look } = reading;
  for (let end = Math.min(plain.length, at + most); end > at; end -= 1) {
    const found = isBetween(plain, end) ? look(plain.slice(at, end)) : undefined;
    if (found && !(end === at + 1 && isOfLongerWord(reading, at, found))) return { found, end };
  }
  return null;
}

/** The same also behind letters that belong to no phrase: "ولا نريد". */
function behindLetters(reading: Reading, at: number, most: number, depth = 0): Phrase | null {
  const { plain, words } = reading;
  let best = longest(reading, at, most);
  for (const [letters, meaning] of depth < 3 ? words.fronts : []) {
    const from = at + letters.length;
    const isFront = plain.startsWith(letters, at) && isStem(plain.slice(from), meaning);
    const next = isFront ? behindLetters(reading, from, most, depth + 1) : null;
    if (next && next.end > (best?.end ?? 0) && belongs(meaning, next.found))
      best = { end: next.end, found: [...meaning, ...next.found] };
  }
  return best;
}

const mostIn = ({ words }: Reading) => Math.max(words.longest, 60);

/**
 * "En casa" is at home, and "en Casa Lucio" is at a table of that name; "the National" is a gallery, and "the National
 * Museum" none.
 */
function beforeName(reading: Reading, at: number, whole: Phrase | null): Phrase | null {
  const last = whole ? reading.plain.lastIndexOf(' ', whole.end - 1) + 1 : 0;
  if (!whole || last <= at) return whole;
  const before = behindLetters(reading, at, last - 1 - at);
  const isArticle = before?.found.every(({ is }) => is === 'the');
  if (!isArticle && whole.found.some((one) => isMark({ ...one, said: '' }))) return whole;
  const name = behindLetters(reading, last, mostIn(reading));
  const isName = name?.found[0]?.is === 'place' && name.end > whole.end;
  return (isName && before) || whole;
}

const lengths = ['hours', 'minute', 'day', 'week'];

/** "Nur zwei" is two of them, and "nur zwei Stunden" how long something takes. */
function beforeLength(reading: Reading, at: number, whole: Phrase | null): Phrase | null {
  if (!whole?.found.some(({ is }) => is === 'unit')) return whole;
  const next = longest(reading, whole.end + 1, mostIn(reading));
  const isLength = !!next && lengths.includes(next.found[0].is);
  const last = reading.plain.lastIndexOf(' ', whole.end - 1);
  return isLength && last > at ? behindLetters(reading, at, last - at) : whole;
}

/** The phrase that is meant here. */
export function phraseAt(reading: Reading, at: number): Phrase | null {
  const next = nextHour(reading, at);
  const whole = isBetween(reading.plain, at) ? behindLetters(reading, at, mostIn(reading)) : null;
  // "Repas de midi" is a meal, and no hour.
  const isWhole = !whole || whole.end <= next.index || whole.end >= next.index + next.length;
  return isWhole
    ? beforeLength(reading, at, beforeName(reading, at, whole))
    : behindLetters(reading, at, next.index - at);
}

/** "叹息桥" is a name, and no bridge. */
function isInName(reading: Reading, { found, end }: Phrase, at: number): boolean {
  const { plain, tokens } = reading;
  if (end > at + 1 || found[0].is !== 'kind' || !han.test(plain[at])) return false;
  const last = tokens.at(-1);
  return last?.is === '?' && han.test(last.said) && plain.endsWith(last.said, at);
}

export function readPhrase(reading: Reading, at: number): number {
  const { plain, tokens } = reading;
  const known = phraseAt(reading, at);
  if (!known) return 0;
  if (isInName(reading, known, at)) tokens.at(-1)!.said += plain[at];
  else push(reading, known.found, plain.slice(at, known.end));
  return known.end - at;
}
