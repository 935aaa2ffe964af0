import { allergenOf, allergenWithin, plain, WORDS } from './allergenLexicon';
import { namesFor, type MenuAllergen } from './allergens';

/** Who was warned of the whole kind needs no word for each. */
const KINDS: [kind: string, ...members: string[]][] = [
  ['tree nuts', 'hazelnuts', 'cashews', 'macadamia nuts', 'pecans', 'walnuts', 'almonds'],
  ['shellfish', 'shrimp', 'prawns', 'crab', 'lobster', 'molluscs'],
  ['fish', 'salmon', 'tuna', 'cod'],
  ['dairy', 'milk', 'cheese', 'butter', 'cream'],
  ['wheat', 'flour'],
  ['soy', 'tofu'],
];

/** They write compounds as one word. */
const COMPOUND =
  /^[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}ー\p{Script=Thai}\p{Script=Hangul}]+$/u;
const LONGEST_COMPOUND = 12;
const MOST_WORDS = 4;

const WITHOUT =
  /(?:(?<!\p{L})(?:without|no|sans|sin|senza|sem|ohne|χωρις|không|tanpa|без|بدون) |不含|不加|无|無|ไม่ใส่|ไม่มี)$/u;
const FREE = /^(?:[- ]?(?:free|frei)(?!\p{L})|なし|抜き|不使用|フリー| ?(?:없음|없는|프리))/u;

interface Found {
  /** In English; empty for what only looks like an allergen. */
  name: string;
  begin: number;
  end: number;
}

/** "虾" and "蛋" in "虾仁炒蛋", the longest word first. */
function findInCompound(text: string, at: number): Found[] {
  for (let begin = 0; begin < text.length; begin++)
    for (let end = Math.min(begin + LONGEST_COMPOUND, text.length); end > begin; end--) {
      const name = allergenOf(text.slice(begin, end));
      // A single Korean syllable is a part of many words.
      const isSyllable = end - begin < Math.min(2, text.length) && /\p{Script=Hangul}/u.test(text);
      if (name === undefined || isSyllable) continue;
      const rest = findInCompound(text.slice(end), at + end);
      return [{ name, begin: at + begin, end: at + end }, ...rest];
    }
  return [];
}

function findAll(line: string): Found[] {
  const all = [...line.matchAll(WORDS)].map(({ 0: word, index }) => ({
    word,
    begin: index,
    end: index + word.length,
  }));
  const found: Found[] = [];
  for (let i = 0; i < all.length; i++) {
    const { word, begin } = all[i];
    if (COMPOUND.test(word)) {
      found.push(...findInCompound(word, begin));
      continue;
    }
    for (let count = Math.min(MOST_WORDS, all.length - i); count; count--) {
      const phrase = all.slice(i, i + count);
      const name =
        allergenOf(phrase.map((one) => one.word).join(' ')) ??
        (count === 1 ? allergenWithin(word) : undefined);
      if (name === undefined) continue;
      found.push({ name, begin, end: phrase[count - 1].end });
      i += count - 1;
      break;
    }
  }
  return found;
}

function namedIn(text: string): string[] {
  const line = plain(text);
  return findAll(line)
    .filter(({ name, begin, end }) => {
      const isLeftOut = WITHOUT.test(line.slice(0, begin)) || FREE.test(line.slice(end));
      return name && !isLeftOut;
    })
    .map(({ name }) => name);
}

/**
 * What is known of a dish, with the allergens that its texts name in any of the menus' languages. A
 * model may forget the peanuts that the menu prints.
 */
export function withNamedAllergens(
  known: MenuAllergen[] = [],
  texts: string[],
  target: string,
): MenuAllergen[] | undefined {
  const contained = known.filter(({ level }) => level === 'contains');
  const inWords = contained.flatMap(({ name }) => namedIn(name));
  const told = [...inWords, ...KINDS.filter(([kind]) => inWords.includes(kind)).flat()];
  const untold = texts.flatMap(namedIn).filter((name) => !told.includes(name));
  const all: MenuAllergen[] = [
    ...contained,
    ...namesFor(untold, target).map((name) => ({ name, level: 'contains' as const })),
    ...known.filter(({ level }) => level === 'may_contain'),
  ];
  const unique = all.filter((one, i) => all.findIndex(({ name }) => name === one.name) === i);
  return unique.length ? unique : undefined;
}
