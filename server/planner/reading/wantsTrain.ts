import { wordsOf } from '../words/lexicon';
import { isLeftOut } from './leftOut';

const train = new RegExp(wordsOf('byTrain'), 'gu');

/** "Not by train", "pas en train", "不坐火车" */
const refused =
  /(?<!\p{L})(?:not|don't|nicht|keine?n?|pas|no|never|nie|jamais|nunca|لا|ليس)(?: (?!but|sondern|mais|sino|بل)\p{L}+){0,3} ?$|[不别][想要]{0,2}[坐乘搭]?$/u;
/** "電車ではなく", "기차 말고" */
const refusedAfter = /^ ?(?:で)?(?:ではなく|じゃなく|以外| ?말고| ?아니라)|^はなし|^は?を?使わ/u;

/** Whether a plain text asks for the train: "by train", "ohne Flugzeug", "坐高铁". */
export const wantsTrain = (plain: string): boolean =>
  [...plain.matchAll(train)].some(({ 0: said, index }) => {
    const before = plain.slice(0, index);
    const after = plain.slice(index + said.length);
    return !refused.test(before) && !refusedAfter.test(after) && !isLeftOut(before, after);
  });
