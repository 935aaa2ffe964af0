import { wordsOf } from '../words/lexicon';
import { isLeftOut } from './leftOut';

/** "Not by train", "can't drive", "pas en train", "不坐火车" */
const refused =
  /(?<!\p{L})(?:not|don't|can't|cannot|without|nicht|keine?n?|ohne|pas|sans|no|never|nie|jamais|nunca|sin|لا|ليس|بدون)(?: (?!but|sondern|mais|sino|بل)\p{L}+){0,3} ?$|[不别没][想要会能有]{0,2}[坐乘搭]?$/u;
/** "電車ではなく", "기차 말고", "운전 못 해요" */
const refusedAfter =
  /^ ?(?:で)?(?:ではなく|じゃなく|以外| ?말고| ?아니라)|^はなし|^[はを]?使わ|^[はが]?(?:しな|したくな|でき(?:な|ま))|^[은을는]? ?(?:못|안 )/u;

const asks = (means: RegExp) => (plain: string) =>
  [...plain.matchAll(means)].some(({ 0: said, index }) => {
    const before = plain.slice(0, index);
    const after = plain.slice(index + said.length);
    return !refused.test(before) && !refusedAfter.test(after) && !isLeftOut(before, after);
  });

/** Whether a plain text asks for the train: "by train", "ohne Flugzeug", "坐高铁". */
export const wantsTrain = asks(new RegExp(wordsOf('byTrain'), 'gu'));

/** "電車で" and "기차로" end like a car, and a car museum, a sleeping car or a taxi is none. */
const noCar = {
  before: '(?<![電列転汽馬火动機기열전마])',
  after: '(?!-free| (?:free|museum|show|race|park|ferry|cama|اجره))',
};

/** Whether a trip is made by car: "road trip", "mit dem Mietwagen", "自驾". */
export const wantsCar = asks(
  new RegExp(`${noCar.before}(?:${wordsOf('byCar')}|${wordsOf('rentalCar')})${noCar.after}`, 'gu'),
);
