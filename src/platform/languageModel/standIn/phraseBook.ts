import { dishes, ingredients, kinds } from './menu.json';
import { languages, phrases } from './phrases.json';

/** In each language what is said, and what else is understood. */
const read = (row: string) => row.split('|').map((names) => names.split('/'));
type Row = ReturnType<typeof read>;

const NUMBER = /\d+(?:[.,:]\d+)*/g;
/** As people say it: without signs. A number may be any other. */
const keyOf = (text: string) =>
  text
    .normalize('NFKC')
    .toLowerCase()
    .replace(NUMBER, '#')
    .replace(/[^\p{L}\p{M}#]/gu, '');

const byName = languages.map(() => new Map<string, Row>());
for (const line of [
  ...phrases,
  ...dishes.map(({ names }) => names),
  ...ingredients,
  ...Object.values(kinds),
]) {
  const row = read(line);
  row.forEach((names, i) => names.forEach((name) => byName[i].set(keyOf(name), row)));
}

/** A language that the book lacks finds nothing; without one, all are tried. */
function find(text: string, language?: string): Row | undefined {
  const key = keyOf(text);
  const books = language ? [byName[languages.indexOf(language)]] : byName;
  return books.map((book) => book?.get(key)).find(Boolean);
}

/** One after the other, as in "Hello, where is the station?" */
const SENTENCES = /(?<=[.!?。！？؟])\s*/;
const CLAUSES = /[,，、،]\s*/;
/** What a menu prints behind a dish. */
const PRICE = /^(.*[\p{L})])([\s.·…-]*[€$£¥₩]?\s?\d+(?:[.,]\d+)*\s?(?:[€$£¥₩円元원]|EUR)?)$/su;

function piecesOf(text: string, from: string | undefined, to: number): string[] | null {
  const row = find(text, from);
  if (row) {
    const numbers = text.match(NUMBER) ?? [];
    return [row[to][0].replace('#', () => numbers[0] ?? '#')];
  }
  const [, dish, price] = PRICE.exec(text) ?? [];
  const priced = price && find(dish, from);
  if (priced) return [priced[to][0] + price];
  for (const border of [SENTENCES, CLAUSES]) {
    const parts = text.split(border).filter((part) => keyOf(part));
    if (parts.length < 2) continue;
    const known = parts.map((part) => piecesOf(part, from, to));
    if (known.every((pieces) => pieces !== null)) return known.flat();
  }
  return null;
}

const foods = new Set(ingredients.map((line) => find(line.split('|')[0], 'English')));

/** What is in a dish, as menus print it below its name. */
function ingredientList(text: string, from: string | undefined, to: number): string[] | null {
  const rows = text.split(CLAUSES).map((item) => find(item, from));
  if (rows.length < 2 || !rows.every((row) => row && foods.has(row))) return null;
  return rows.map((row) => row![to][0]);
}
const LIST_COMMA: Partial<Record<string, string>> = { Chinese: '、', Japanese: '、', Arabic: '، ' };

/** Trains and roads are called the same everywhere. */
const CODE = /^[A-Z]{1,3}(?: ?\d+)?$/;

const isWide = (language: string) => language === 'Chinese' || language === 'Japanese';

function byBook(text: string, from: string | undefined, to: string): string | null {
  const column = languages.indexOf(to);
  if (column < 0) return null;
  if (CODE.test(text) && !find(text, from)) return text;
  const list = ingredientList(text, from, column);
  if (list) return list.join(LIST_COMMA[to] ?? ', ');
  const pieces = piecesOf(text, from, column);
  if (!pieces) return null;
  const stop = isWide(to) ? '。' : '.';
  const ended = pieces.map((piece, i) =>
    i === pieces.length - 1 || /[.!?。！？؟]$/.test(piece) ? piece : piece + stop,
  );
  return ended.join(isWide(to) ? '' : ' ');
}

const MARK = /^\[([^\]→]+) → [^\]]+\] /;

/**
 * A text in another language. What the book lacks gets a mark instead, "[English → Swedish] …", so
 * that the way back leads to the text again.
 */
export function translate(text: string, from: string | undefined, to: string): string {
  if (!/\p{L}/u.test(text) || from === to) return text;
  const [mark = '', origin = from ?? '?'] = MARK.exec(text) ?? [];
  const own = text.slice(mark.length);
  if (mark && origin === to) return own;
  const lines = mark
    ? []
    : own.split('\n').map((line) => (line.trim() ? byBook(line.trim(), from, to) : ''));
  if (lines.length && lines.every((line) => line !== null)) return lines.join('\n');
  return `[${origin} → ${to}] ${own}`;
}

export const isInBook = (text: string): boolean =>
  !MARK.test(translate(text, undefined, 'English'));

/** A text as the book writes it, where a reader has run its words together. */
export const spellWell = (text: string): string =>
  languages.map((language) => byBook(text, language, language)).find((own) => own) ?? text;

/** Whether two texts in one language say the same, as far as the book can tell. */
export function saySame(one: string, other: string): boolean {
  if (MARK.test(one) || MARK.test(other)) return true;
  return keyOf(one) === keyOf(other) || (!!find(one) && find(one) === find(other));
}

const dishRows = new Map(dishes.map((dish) => [find(dish.names.split('|')[0], 'English'), dish]));

/** What a line of a menu offers. */
export function findDish(text: string) {
  const row = find(PRICE.exec(text)?.[1] ?? text);
  const dish = row && dishRows.get(row);
  if (!dish) return null;
  const { kind, ingredients: made, contains, mayContain } = dish;
  return {
    description: kinds[kind as keyof typeof kinds].split('|')[0],
    made,
    contains,
    mayContain,
  };
}
