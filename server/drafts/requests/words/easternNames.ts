import { looksNamed } from '../../../../src/sentences/looksNamed';
import { isKnownWord, withoutKnownWords } from '../../../planner/words/lexicon';
import { askedAt, asks } from './changeWords';
import { kindWords } from './sightsMeant';

/** What stands around a kind of place in languages that write no capitals. */
const joinedName = /(?:[\p{Script=Han}ァ-ヴー・]{2,}|\p{Script=Hangul}{2,}) ?$/u;
const arabicName = /^ ?\p{Script=Arabic}{5,}/u;
/** "一座", "조용한", "مشهور" */
const toldOfAny = /[个個座家间間所]$|[한은는운]$|^م/;
/** "تاريخي" tells of any palace, but nobody takes any palace away: "احذف قصر فرساي". */
const arabicTold = /\p{Script=Arabic}ي$/u;

/** "古尔本基安博物馆", "متحف غولبنكيان": a name is joined to its kind, and "安静的博物馆" is any. */
export function namesEastern(half: string): boolean {
  const kind = Math.max(...kindWords.map((word) => askedAt(half, word)));
  if (kind < 0) return false;
  const after = half.slice(kind).replace(/^\p{L}+/u, '');
  // "把城堡和…", "성이랑 …": a name begins behind what joins it to the sentence.
  const before = half.slice(0, kind).replace(/^.*(?:[把将和跟与]|(?:랑|하고|과|와) )/u, '');
  const found = joinedName.exec(before) ?? arabicName.exec(after);
  const name = withoutKnownWords(found?.[0] ?? '').trim();
  const isKnown = isKnownWord(name) || isKnownWord(name.replace(/^ال/, '')) || asks(name, 'other');
  const isTold = toldOfAny.test(name) || (arabicTold.test(name) && !asks(half, 'remove'));
  return name.length > 1 && !isKnown && !isTold && looksNamed(name);
}
