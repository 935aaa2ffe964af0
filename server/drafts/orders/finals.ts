import { wishing } from './asides';
import { endsIn } from './endings';
import { ends, isSight, isStrange, type Token } from './token';
import { areVerbsLast, wordsOf, type Language } from './wordsOf';

const kept = new Map<Language, string[]>();
/** "뺄까 했는데" goes on behind what ends other sentences. */
function goingOn(language: Language): string[] {
  const { finals, phrases } = wordsOf(language);
  const found =
    kept.get(language) ??
    [...phrases.keys()].filter((one) => / /.test(one) && endsIn(one.split(' ')[0]!, finals));
  kept.set(language, found);
  return found;
}

/** What ends a sentence in Japanese stands right before the next one: "食べるんです月曜は". */
const beforeNext = /\p{Script=Hiragana}+(?=[\p{Script=Han}\p{Script=Katakana}\d])/gu;

/** Korean sentences end with their verb, and on a phone nobody writes a sign behind it. */
export function withSigns(text: string, language: Language): string {
  const { finals } = wordsOf(language);
  if (!finals.length) return text;
  const spaced = text.replace(/\p{L}+(?= +[^\s\p{P}])/gu, (word, at: number) => {
    const isEnd =
      endsIn(word, finals) && !goingOn(language).some((phrase) => text.startsWith(phrase, at));
    return isEnd ? `${word}.` : word;
  });
  return spaced.replace(beforeNext, (word) => (endsIn(word, finals) ? `${word}.` : word));
}

const doing = [...wishing, 'put', 'no', 'keep', 'free'];
const qualities = ['busy', 'dear', 'cheap', 'ease', 'less', 'later', 'earlier'];
const asking = [...doing, ...qualities, 'see', 'not'];
const isSign = ({ is }: Token) => is === '.' || is === ',' || is === '??';
const telling = ['tell', 'saying', 'praise', 'they', 'thus'];

/** "They say it's prettiest at sunset, do it like that": what was told is what is asked for. */
function withThus(tokens: Token[]): Token[] {
  const thus = tokens.findIndex(({ is }) => is === 'thus');
  const sign = tokens.findLastIndex((one, at) => at < thus && isSign(one));
  if (sign < 1) return tokens.filter(({ is }) => is !== 'thus');
  const from = tokens.findLastIndex((one, at) => at < sign && isSign(one)) + 1;
  return tokens.filter(
    ({ is }, at) => at < from || at > thus || (at !== sign && !telling.includes(is)),
  );
}

/** "저녁" is dinner and the evening: beside a sight, or where a day ends, it is the evening. */
function withEvenings(tokens: Token[]): Token[] {
  return tokens.map((token, at) => {
    if (token.is !== 'meal' || token.value !== 'dinner') return token;
    const end = tokens.findIndex(({ is }, index) => index > at && ends.includes(is));
    const rest = tokens.slice(at + 1, end < 0 ? undefined : end).filter(({ is }) => is !== '');
    const isSeen = !!rest[0] && isSight(rest[0]) && !rest[1]?.is.startsWith('<');
    // "저녁 6시에 끝내"
    const isEdge = rest[0]?.is === 'hour' && rest.some(({ is }) => is === 'end');
    return isSeen || isEdge ? { ...token, is: 'part', value: 'evening' } : token;
  });
}

/**
 * Where verbs come last, they say what a clause is for: a reason may hold any word up to its end ("길이
 * 막히니까"), and beside others so may a sentence that tells something ("사진 찍을 거야").
 */
export function withReasons(all: Token[], language: Language): Token[] {
  if (!areVerbsLast(language)) return all;
  const { tells } = wordsOf(language);
  const tokens = withEvenings(withThus(all));
  return tokens.map((token, at) => {
    // "아침을 안 먹어서" leaves nothing out.
    const isWhy = tokens.slice(at + 1).find(({ is }) => is !== '')?.is === 'so';
    const isAsked = tokens.slice(at + 2).some(({ is }) => asking.includes(is));
    if (isWhy && isAsked && asking.includes(token.is)) return { ...token, is: 'tell' };
    if (!isStrange(token)) return token;
    const from = tokens.findLastIndex((one, index) => index < at && isSign(one)) + 1;
    const end = tokens.findIndex(({ is }, index) => index > at && ends.includes(is));
    const sign = tokens.findIndex((one, index) => index > at && isSign(one));
    const isReason =
      tokens[end]?.is === 'so' && !tokens.slice(at, end - 1).some(({ is }) => doing.includes(is));
    const clause = tokens.slice(from, sign < 0 ? undefined : sign);
    const isTold =
      clause.length < tokens.length - 1 &&
      endsIn(clause.map(({ said }) => said.replace(/ /g, '')).join(''), tells) &&
      !clause.some(({ is }) => wishing.includes(is));
    return isReason || isTold ? { ...token, is: 'tell' } : token;
  });
}
