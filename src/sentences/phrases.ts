import { plainText } from './plainRequest';

/**
 * How the tables of words write what travellers say:
 * `show|see` either; `[me]` perhaps; `{name}` any words, to be read, and `{name:trip}` only those of a
 * list; `{day}` a day such as "day 3", `{date}` one such as "June 3";
 * `#` a number; `*` a few words between; `traduc+` a word that begins so, `+reise` one that ends so;
 * `ل=` one that is written together with the next; `<trip>` the words under that name; `_` a blank that
 * has to be there; `^` and `$` where the request begins and ends. Capitals, accents, other blanks and
 * punctuation make no difference.
 */
export type Phrase = string;
export type WordLists = Record<string, Phrase[]>;

/** Stands in a request where a day was named. It is a letter that nobody types. */
export const NAMED_DAY = 'ꙮ';
/** The same for dates. They may stand between any two words. */
export const NAMED_DATE = 'ꙭ';

export const BLANK = ` '?${NAMED_DATE}`;
const BETWEEN = `[${BLANK}]*`;
const ARABIC = '\\u0620-\\u06ff';
/** Arabic joins short words to the front of the next one. */
const ARABIC_START = `(?<=(?<![${ARABIC}])(?:[وفبلك]{0,2}|[وفبك]?ال|لل))`;
const ARABIC_END: Record<string, string> = {
  '': `(?![${ARABIC}])`,
  '+': `[${ARABIC}]*(?![${ARABIC}])`,
  '=': '',
};
const SIGNS: Record<string, string> = {
  '(': '(?:',
  ')': ')',
  '[': '(?:',
  ']': ')?',
  '|': '|',
  '*': '.{0,30}?',
  '^': `^${BETWEEN}`,
  $: `${BETWEEN}$`,
  _: `(?:^|$|[${BLANK}]+)`,
  '?': '\\?',
};
const PARTS =
  /(?<end>\+?)(?<latin>[a-z0-9']+)(?<more>\+?)|(?<arabic>[\u0620-\u06ff]+)(?<joint>[+=]?)|\{(?<slot>\w+)(?::(?<list>\w+))?\}|(?<sign>.)/gu;

function withLists(phrase: Phrase, lists: WordLists): Phrase {
  const full = phrase.replace(/<(\w+)>/g, (_, name: string) => {
    const words = lists[name];
    if (!words) throw new Error(`There is no list "${name}" for "${phrase}"`);
    return `(${words.join('|')})`;
  });
  return full === phrase ? phrase : withLists(full, lists);
}

function phraseSource(phrase: Phrase, lists: WordLists): string {
  const plain = plainText(withLists(phrase, lists));
  const source = [...plain.matchAll(PARTS)].map(({ groups = {}, index, 0: part }) => {
    const { end, latin, more, arabic, joint = '', slot, list, sign = '' } = groups;
    if (latin) return `${end ? '\\B' : '\\b'}${latin}${more ? '\\w*' : ''}\\b`;
    if (arabic) return `${ARABIC_START}${arabic}${ARABIC_END[joint]}`;
    if (slot === 'day') return NAMED_DAY;
    if (slot === 'date') return NAMED_DATE;
    if (list) return `(?<${slot}>${anyPhrase(lists[list] ?? []).source})`;
    if (slot) {
      const isLast = /^[\])]*$/.test(plain.slice(index + part.length));
      return `(?<${slot}>[^${BLANK}].*${isLast ? '' : '?'})`;
    }
    if (sign === '#') return `(?:\\d{1,2}|(?:${anyPhrase(lists.number ?? []).source})+)`;
    return SIGNS[sign] ?? (/\p{L}/u.test(sign) ? sign : BETWEEN);
  });
  return source.join('');
}

/** Finds any of these phrases in the text of a `plainRequest`. */
export const anyPhrase = (phrases: readonly Phrase[], lists: WordLists = {}): RegExp =>
  new RegExp(phrases.map((phrase) => phraseSource(phrase, lists)).join('|') || '(?!)');
