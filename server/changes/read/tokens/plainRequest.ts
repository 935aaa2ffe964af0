import { markMonths, markSlashes } from '../../../planner/reading/markMonths';
import { plainIn, type Language } from '../words/wordsOf';

/** "14.5.", "14. 5. 2027", and "am 14.5", which is no hour */
const dotted =
  /(?<![\d.:])(\d\d?)\. ?0?([1-9]|1[0-2])\.(?=(?: ?20\d\d)?(?!\d))|(?<=\bam )(\d\d?)\.0?([1-9]|1[0-2])(?![\d.])/gu;
const pictures = /[\p{Extended_Pictographic}\p{Emoji_Modifier}\u200d\ufe0f]+/gu;
/** "第 2 天" */
const aroundFigure = /(?<=\p{Script=Han}) +(?=\d)|(?<=\d) +(?=\p{Script=Han})/gu;

/** "Am 7/5", "el 7/5" are in May; English writers mean either, and "1/2" may be a half. */
const dayFirst: Language[] = ['de', 'es', 'fr', 'ar'];
const parts = /(?<!\d)(?:[12]\/[23]|[13]\/4)(?!\d)/;

/** The plain text of a request, in which months are "m5". */
export function plainRequest(text: string, code: Language): string {
  const dated = plainIn(text, code)
    .replace(aroundFigure, '')
    .replace(
      dotted,
      (_, day = '', month = '', other = '', its = '') => ` ${day || other} m${month || its} `,
    );
  const isDayBefore = dayFirst.includes(code) && !parts.test(dated);
  return markMonths(markSlashes(dated.replace(pictures, ', '), dated, isDayBefore));
}
