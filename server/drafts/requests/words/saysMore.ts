import { stripFiller } from '../../../../src/sentences/stripFiller';
import { has, numberOf } from '../../../planner/words/lexicon';
import { asks, isChangeWord, patternsOf } from './changeWords';

/** What joins the words of a request in Chinese, Japanese and Korean. */
const joining =
  /\p{Script=Hiragana}|[我们咱你把将给请往推吧了下都再得要能可以吗的个点安排行程一今明天日時間分小时钟半]|오늘|내일|시간|반|분|[은는을를이가좀만도]|해|주|줘|둬|둘게|세요|요|자/gu;
const eastern = /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}\p{Script=Hangul}]/u;

let asked: RegExp | null = null;

/** "Cancel Thursday", and not "no museum on Thursday": the whole day is to go, without another word. */
export function isAllGone(plain: string): boolean {
  const rest = plain.replace(
    new RegExp(patternsOf('remove', 'cleared', 'everything', 'keep'), 'gu'),
    ' ',
  );
  return (
    asks(plain, 'remove', 'cleared') &&
    !asks(plain, 'forenoon', 'afternoon', 'evening') &&
    !saysMore(plain) &&
    !stripFiller(rest)
      .split(' ')
      .some((word) => /^\p{Script=Latin}{3}|^\p{Script=Arabic}{3}/u.test(word) && !has(word, 'day'))
  );
}

/** Whether a request names anything beside what it does and when: "the boat an hour later". */
export function saysMore(plain: string): boolean {
  if (eastern.test(plain)) {
    asked ??= new RegExp(
      patternsOf(
        ...(['remove', 'later', 'earlier', 'move', 'everything', 'begin'] as const),
        ...(['cleared', 'forenoon', 'afternoon', 'evening'] as const),
      ),
      'gu',
    );
    return /\p{L}/u.test(plain.replace(asked, ' ').replace(joining, ' '));
  }
  return stripFiller(plain)
    .split(' ')
    .some(
      (word) =>
        word.length > 2 &&
        !/^(?:half|halbe|demie?|media|sorry)$/.test(word) &&
        !isChangeWord(word) &&
        !numberOf(word) &&
        !has(word, 'day') &&
        !has(word, 'hour'),
    );
}
