import { matchRequest } from '../../../src/sentences/matchRequest';
import {
  isKnownWord,
  languagesOf,
  numberSource,
  spanPattern,
  withoutKnownWords,
  wordsOf,
} from '../words/lexicon';
import { isOrdinaryWord, wordsIn } from '../words/ordinaryWords';
import { plainText } from '../words/plainText';
import { isMonthName } from './markMonths';

/** What is left of "南の島" or of "따뜻한 곳" is shorter. */
const name = /[\p{Script=Han}\p{Script=Katakana}ー]{2,}|\p{Script=Hangul}{2,}/u;
/** "小樽3日間", "由布院に1泊", "담양 당일치기" */
const beforeLength = new RegExp(
  `^([\\p{Script=Han}\\p{Script=Katakana}ー]{2,}|\\p{Script=Hangul}{2,}?|\\p{Script=Arabic}{3,})(?:に|へ|で|에|에서)? ?(?:${numberSource} ?(?:日|泊|박|일|ايام|ليالي|ليال)(?!\\p{Script=Arabic})|${spanPattern.source})`,
  'u',
);
const arabicName = /^\p{Script=Arabic}{3,}$/u;

const pause = '[、,，。.!！?？]';
const length = `(?:${numberSource} ?(?:${wordsOf('day')}|${wordsOf('night')})|${['dayTrip', 'weekend'].map((each) => wordsOf(each as 'dayTrip')).join('|')}|${spanPattern.source})`;

/** What stands before or after the name of a place, and rarely beside another word. */
const besidePlaces: Record<string, { before?: RegExp; after?: RegExp }> = {
  ja: {
    after: new RegExp(
      `^ ?(?:に|へ|で|の|まで|から|と|か(?!っ)|あたり|行|いく|いき|参り|めぐり|巡り|観光|旅|$|${pause}|${length})`,
      'u',
    ),
  },
  zh: { before: /(?:去|到|在|趟|住|逛|从|從|回|游|遊)$/u },
  ko: {
    after: new RegExp(
      `^(?:에서|에|으로|로|까지|이랑|랑|이나)? (?:쪽|갔|가|여행|코스|${length})`,
      'u',
    ),
  },
  ar: { before: /(?:^|[ ،])(?:في|الي|لمدينه|علي) $/u },
};
const counted = /[\d一二三四五六七八九十两兩几幾]/u;
const particle = /(?<=.)(?:에서|에|으로|로|까지|이랑|랑|이나)$/;
/** "상관없는 여행", "다녀오게 2박" */
const koreanVerb = /[는던게고서만한된을를은기]$/;

/** "伊勢参りしたい", "想去武夷山": a word that nobody says of anything else stands where a place would. */
function namesStrangePlace(plain: string): boolean {
  const [language = ''] = languagesOf(plain);
  const beside = besidePlaces[language];
  if (!beside) return false;
  return wordsIn(plain, language).some(({ segment, index }) => {
    const word = segment.replace(particle, '');
    const isPlaced =
      (beside.before?.test(plain.slice(0, index)) ?? true) &&
      (beside.after?.test(plain.slice(index + word.length)) ?? true);
    if (!isPlaced || counted.test(word) || koreanVerb.test(word)) return false;
    if (isKnownWord(word) || isMonthName(word)) return false;
    const isNamed = arabicName.test(word) || name.test(withoutKnownWords(word));
    return isNamed && !isOrdinaryWord(word, language);
  });
}

/** A long text says at its beginning where it goes. */
const longestStart = 2000;

/**
 * Whether a request without a known place goes to one by its name. These scripts have no capitals to
 * tell it by: "婺源" is a town, and "海边" is a wish that many places fulfil.
 */
export function goesToEasternName(query: string): boolean {
  const plain = plainText(query).slice(0, longestStart);
  const { command, args } = matchRequest(query);
  const region = command === 'PlanTrip' ? args.region : undefined;
  const goal = plainText(String(region ?? beforeLength.exec(plain)?.[1] ?? ''));
  if (arabicName.test(goal)) {
    const isKnown = isKnownWord(goal) || isKnownWord(goal.replace(/^ال/, ''));
    if (!isKnown && !isOrdinaryWord(goal, 'ar')) return true;
  }
  return name.test(withoutKnownWords(goal)) || namesStrangePlace(plain);
}
