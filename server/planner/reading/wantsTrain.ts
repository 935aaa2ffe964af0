import { listsOf, wordsOf } from '../words/lexicon';
import { anyOf, plainText } from '../words/plainText';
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

/** In a plain text. */
const plane =
  /(?<!\p{L})(?:fl(?:y|ies|ying|ights?|own)|(?:air)?planes?|fl(?:ug|ieg)\p{L}*|avi[oó]n(?:es)?|volar|vuelos?|volamos|vols?)(?!\p{L})|طاير|طيران|رحلات جويه|飛行機|비행기|飞/u;
const instead = /instead|rather|over|prefer|statt|lieber|plutot|mejor|prefier/;
/** "Without flying", "lieber Zug" */
const noPlane = new RegExp(
  anyOf(
    Object.values(listsOf('byTrain'))
      .flat()
      .map(plainText)
      .filter((words) => plane.test(words) || instead.test(words)),
  ),
  'gu',
);

/** Whether a plain text says that somebody flies: "our flight home", but not "without flying". */
export const saysFlight = (plain: string) => plane.test(plain.replace(noPlane, ' '));

/**
 * Where the train is wanted: from home on, or "there", between the towns of a trip. `lead` is what the
 * text says of the way to the first of them.
 */
export function trainFrom(plain: string, lead: string | null): 'home' | 'there' | undefined {
  const rest = plain.replace(noPlane, ' ');
  if (rest !== plain) return 'home';
  if (plane.test(rest)) return 'there';
  return lead !== null && wantsTrain(lead) ? 'home' : undefined;
}

/** "電車で" and "기차로" end like a car, and a car museum, a sleeping car or a taxi is none. */
const noCar = {
  before: '(?<![電列転汽馬火动機기열전마])',
  after: '(?!-free| (?:free|museum|show|race|park|ferry|cama|اجره))',
};

/** Whether a trip is made by car: "road trip", "mit dem Mietwagen", "自驾". */
export const wantsCar = asks(
  new RegExp(`${noCar.before}(?:${wordsOf('byCar')}|${wordsOf('rentalCar')})${noCar.after}`, 'gu'),
);
