import { stayPatterns, wordsOf, type StayKind } from '../words/lexicon';

const patterns = stayPatterns.map(([kind, source]) => ({
  kind,
  asked: new RegExp(source, 'u'),
  unwanted: new RegExp(
    `${wordsOf('without')} ?(?:\\p{L}+ ){0,2}${source}|${source} ?${wordsOf('leftOut')}`,
    'gu',
  ),
}));

/** "We'd like to sleep in a hostel", but not "no hostels please". */
export const readStayKind = (text: string): StayKind | undefined =>
  patterns.find(({ asked, unwanted }) => asked.test(text.replace(unwanted, ' ')))?.kind;
