import { matchRequest } from '../../../src/sentences/matchRequest';
import { isKnownWord, numberSource, spanPattern, withoutKnownWords } from '../words/lexicon';
import { plainText } from '../words/plainText';

/** What is left of "南の島" or of "따뜻한 곳" is shorter. */
const name = /[\p{Script=Han}\p{Script=Katakana}ー]{2,}|\p{Script=Hangul}{2,}/u;
/** "小樽3日間", "由布院に1泊", "담양 당일치기" */
const beforeLength = new RegExp(
  `^([\\p{Script=Han}\\p{Script=Katakana}ー]{2,}|\\p{Script=Hangul}{2,}?)(?:に|へ|で|에|에서)? ?(?:${numberSource} ?(?:日|泊|박|일)|${spanPattern.source})`,
  'u',
);
const arabicName = /^\p{Script=Arabic}{3,}$/u;

/**
 * Whether a request without a known place goes to one by its name. These scripts have no capitals to
 * tell it by: "婺源" is a town, and "海边" is a wish that many places fulfil.
 */
export function goesToEasternName(query: string): boolean {
  const plain = plainText(query);
  const { command, args } = matchRequest(query);
  const region = command === 'PlanTrip' ? args.region : undefined;
  const goal = plainText(String(region ?? beforeLength.exec(plain)?.[1] ?? ''));
  if (arabicName.test(goal)) return !isKnownWord(goal) && !isKnownWord(goal.replace(/^ال/, ''));
  return name.test(withoutKnownWords(goal));
}
