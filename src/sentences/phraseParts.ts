import { lately } from './lately';
import { BLANK, NAMED_DATE, NAMED_DAY, NAMED_MONEY } from './marks';
import { plainText } from './plainRequest';

/**
 * How the tables of words write what travellers say:
 * `show|see` either; `[me]` perhaps; `{name}` any words, to be read, and `{name:trip}` only those of a
 * list; `{day}` a day such as "day 3", `{date}` one such as "June 3", `{sum}` any amount,
 * `{money}` one with its currency;
 * `#` a number; `*` a few words between, and `&` a few letters without a blank or a comma, for languages
 * that write no blanks; `~` one word; `traduc+` a word that begins so, `+reise` one that
 * ends so; `ل=` one that is written together with the next; `<trip>` the words under that name; `_` a
 * blank that has to be there; `!出` that no such letter stands before; `^` and `$` where the request begins
 * and ends. Capitals, accents, other blanks and punctuation make no difference.
 */
export type Phrase = string;

/**
 * A part of a phrase, as the pattern of what a text can have of it, or null where it can have none.
 * So patterns stay short, and most are never made.
 */
export type Part = (text: Said) => string | null;

interface Said {
  /** Whole Latin words: looking them up is far quicker than looking through the text. */
  words: Set<string>;
  /** The text with blanks around its Latin words, and as it is. */
  text: string;
}

const BETWEEN = `[${BLANK}]*`;
const ARABIC = '\\u0620-\\u06ff';
/** Arabic joins short words to the front of the next one. */
const ARABIC_START = `(?<=(?<![${ARABIC}])(?:[وفبلك]{0,2}|[وفبك]?ال|لل))`;
const ARABIC_END = `(?![${ARABIC}])`;
const SUM = '(?:\\d[\\d ]*|[一二三四五六七八九十百千两]+|[일이삼사오육칠팔구십백천]+)[万萬億만억]*';
const SIGNS: Partial<Record<string, string>> = {
  '^': `^${BETWEEN}`,
  $: `${BETWEEN}$`,
  _: `(?:^|$|[${BLANK}]+|(?<=[${BLANK}]))`,
  '*': '.{0,30}?',
  '&': `[^${BLANK}]{0,30}?`,
  '{sum}': SUM,
  // Japanese writes its small words in letters of their own.
  '~': `(?:[\\u30a1-\\u30ff\\u4e00-\\u9fff]+|[^${BLANK}\\u3040-\\u30ff\\u4e00-\\u9fff]+)`,
  '?': '\\?',
};
const MARKED: Partial<Record<string, string>> = {
  '{day}': NAMED_DAY,
  '{date}': NAMED_DATE,
  '{money}': NAMED_MONEY,
};

/** A list, a word with its signs, a slot, letters that are written without blanks, or one sign. */
const PARTS =
  /![\u3040-\u30ff\u4e00-\u9fff\uac00-\ud7af]|<\w+>|\+?[a-z0-9']+\+?|[\u0620-\u06ff]+[+=]?|\{[\w:]+\}|[々〇\u3040-\u30fa\u30fc-\u9fff\uac00-\ud7af]+|./g;

export const saidIn = lately((text): Said => {
  const latin = text.replace(/[^a-z0-9_]+/g, ' ');
  return { words: new Set(latin.split(' ')), text: ` ${latin} ${text}` };
});

const always =
  (source: string): Part =>
  () =>
    source;

const where =
  (word: string, source = word): Part =>
  ({ text }) =>
    text.includes(word) ? source : null;

function latinWord(part: string): Part {
  const word = part.replaceAll('+', '');
  const [before, after] = [part.startsWith('+'), part.endsWith('+')];
  const source = `${before ? '\\B' : '\\b'}${word}${after ? '\\w*' : ''}\\b`;
  if (word.includes("'")) return where(word, source);
  if (!before && !after) return ({ words }) => (words.has(word) ? source : null);
  return where(`${before ? '' : ' '}${word}${after ? '' : ' '}`, source);
}

function arabicWord(part: string): Part {
  const word = part.replace(/[+=]$/, '');
  const end = part.endsWith('=') ? '' : ARABIC_END;
  const more = part.endsWith('+') ? `[${ARABIC}]*` : '';
  // Looking for the word first is ten times as quick.
  return where(word, `(?=${word})${ARABIC_START}${word}${more}${end}`);
}

/** A word or a sign is the same in each of the thousands of phrases: a phone reads it only once. */
const wordOrSign = lately((said): Part => {
  if (/^\+?[a-z0-9']/.test(said)) return latinWord(said);
  if (/^[\u0620-\u06ff]/.test(said)) return arabicWord(said);
  const mark = MARKED[said];
  if (mark) return where(mark);
  if (/^!./.test(said)) return always(`(?<!${said[1]})`);
  if (/^[々〇\u3040-\u9fff\uac00-\ud7af]/.test(said)) return where(said);
  return always(SIGNS[said] ?? BETWEEN);
}, Infinity);

const inRow =
  (parts: Part[]): Part =>
  (said) => {
    let source = '';
    for (const part of parts) {
      const own = part(said);
      if (own === null) return null;
      source += own;
    }
    return source;
  };

export const eitherOf =
  (parts: Part[]): Part =>
  (said) => {
    let sources = '';
    for (const part of parts) {
      const source = part(said);
      if (source !== null) sources += `|${source}`;
    }
    return sources ? `(?:${sources.slice(1)})` : null;
  };

const perhaps =
  (part: Part): Part =>
  (said) => {
    const source = part(said);
    return source ? `(?:${source})?` : '';
  };

const numberOr =
  (spelt: Part): Part =>
  (said) => {
    const own = spelt(said);
    const digits = /\d/.test(said.text) ? '\\d{1,2}' : '';
    return own ? `(?:${digits && `${digits}|`}${own}+)` : digits || null;
  };

/** `isWhole`: nothing follows, so that a name at its end goes to the end of the text. */
export function readPhrase(
  phrase: Phrase,
  isWhole: boolean,
  listNamed: (name: string, isWhole?: boolean) => Part,
): Part {
  const parts = plainText(phrase).match(PARTS) ?? [];
  let at = 0;

  function slot(name: string): Part {
    const [, own = '', list] = /(\w+)(?::(\w+))?/.exec(name) ?? [];
    const end = isEnd() ? '' : '?';
    return list
      ? inRow([always(`(?<${own}>`), listNamed(list), always(')')])
      : always(`(?<${own}>[^${BLANK}].*${end})`);
  }

  const isEnd = () => isWhole && parts.slice(at + 1).every((part) => /^[)\]]$/.test(part));

  function part(): Part {
    const said = parts[at] ?? '';
    if (said === '(' || said === '[') {
      at += 1;
      return said === '(' ? choice() : perhaps(choice());
    }
    if (said.startsWith('<') && said.length > 1) return listNamed(said.slice(1, -1), isEnd());
    if (said === '#') return numberOr(listNamed('number'));
    const isSlot = said.startsWith('{') && !MARKED[said] && !SIGNS[said];
    return isSlot ? slot(said) : wordOrSign(said);
  }

  function row(): Part {
    const row: Part[] = [];
    for (; at < parts.length && !/^[|)\]]$/.test(parts[at]); at += 1) row.push(part());
    return row.length === 1 ? row[0] : inRow(row);
  }

  function choice(): Part {
    const rows = [row()];
    while (parts[at] === '|') {
      at += 1;
      rows.push(row());
    }
    return rows.length > 1 ? eitherOf(rows) : rows[0];
  }

  return choice();
}
