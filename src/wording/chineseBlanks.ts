const CHINESE_END = /[\u3400-\u9fff]$/;
/** Dates and "6日游" are written as one word. */
const CHINESE_START = /^(\d+[年月日]|[\u3400-\u9fff])/;
const LATIN_END = /[0-9A-Za-z\u00c0-\u024f]$/;
const LATIN_START = /^(?!\d+[年月日])[0-9A-Za-z\u00c0-\u024f]/;
const isWithinDate = (left: string, right: string) => /\d$/.test(left) && /^[年月日]/.test(right);

/** Chinese sets a blank between its own signs and Latin letters or digits, and nowhere else. */
const blankBetween = (left: string, right: string): string =>
  (CHINESE_END.test(left) && LATIN_START.test(right)) ||
  (LATIN_END.test(left) && CHINESE_START.test(right) && !isWithinDate(left, right))
    ? ' '
    : '';

/** Puts a value between the words of a Chinese text. The blanks of the text are meant for Latin values. */
export function joinChinese(before: string, value: string, after: string): string {
  const left = CHINESE_START.test(value) ? before.replace(/(?<=[\u3400-\u9fff]) $/, '') : before;
  const right = CHINESE_END.test(value) ? after.replace(/^ (?=[\u3400-\u9fff])/, '') : after;
  return left + blankBetween(left, value + right) + value + blankBetween(value, right) + right;
}

/** The same for a sentence whose parts are drawn one by one. */
export const withBlanks = <P extends { text: string }>(parts: P[], language: string): P[] =>
  language === 'zh'
    ? parts.map((part, i) => ({
        ...part,
        text: blankBetween(parts[i - 1]?.text ?? '', part.text) + part.text,
      }))
    : parts;
