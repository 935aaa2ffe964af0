/** Marks of turns, and addresses that small models like to add. */
export function withoutMarks(answer: string, source = ''): string {
  const text = answer
    .trim()
    .replace(/<end_of_turn>|<turn\|>/gi, ' ')
    .replace(/<start_of_turn>|<\|turn>|<eos>|<pad>|<bos>|<unk>/gi, '')
    .replace(/\|n(?!\p{L})/giu, '')
    // An address ends where Chinese or Japanese goes on without a blank.
    .replace(/https?:\/\/[^\s\u3000-\u9fff\uff00-\uffef]*/gi, '');
  const tag = /<[a-z_]+>/i;
  return tag.test(source) ? text : text.split(tag)[0];
}

const PREFIXES = ['Translation:', 'translation:', '翻译:', '翻訳:', 'Model:', 'Answer:', 'answer:'];
const startsWithLabel = (text: string) => /^[^:：\n]{1,24}[:：]/.test(text.trim());

/** Without "Translation:" and the like, unless it translates a label of the source. */
export function withoutPrefixes(answer: string, source = ''): string {
  let text = answer.trim().replace(/^model[^\S\n]*\n\s*/, '');
  for (const prefix of PREFIXES) {
    if (!text.startsWith(prefix)) continue;
    const rest = text.slice(prefix.length).trim();
    if (!startsWithLabel(source) || startsWithLabel(rest)) text = rest;
  }
  return text;
}

export const hasQuotes = (text: string) => /["“”„«»「」『』]|^'|'$/.test(text.trim());

/** Quotes around an answer are the model's own when the source has none. */
export function withoutQuotes(answer: string, source = ''): string {
  const text = answer.trim();
  if (hasQuotes(source)) return text;
  const around = text.match(/^"+([^"]*)"+$/s) ?? text.match(/^'(.*)'$/s);
  if (around) return around[1].trim();
  const isOdd = text.split('"').length % 2 === 0;
  return isOdd ? text.replace(/^"|"$/g, '').trim() : text;
}

export const linesOf = (text: string): string[] =>
  text
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean);
