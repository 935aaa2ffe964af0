import { has, numberSource, spacedWordsOf, wordsOf } from '../words/lexicon';
import { countAll, countOf } from './countPeople';
import { twinsIn } from './readAges';

const children = countOf('children');
/** "The two with a child", "둘이서 아이", "어른 둘 아이", "어른 2명 아이": the number isn't the child's. */
const joint = new RegExp(
  `(?<= )(?=${wordsOf('with')})|(?<=${wordsOf('grownUps')} ?(?:[둘셋넷]|\\d+ ?명)) |(?<=[둘셋넷명])(?:이서|이랑|이|과|와|랑|하고)(?= )`,
  'gu',
);
const child = new RegExp(wordsOf('child'), 'gu');
/** "Our baby girl", "طفلنا الرضيع" */
const babyGirl = new RegExp(
  `${spacedWordsOf('baby')} (?=${spacedWordsOf('child')})|(?<=${spacedWordsOf('child')}) (?:ال)?${spacedWordsOf('baby')}`,
  'gu',
);
/** "Two kids and our baby". "A baby" is counted as it is. */
const oneMore = new RegExp(
  `${numberSource} ?(?:\\p{L}+ )?${wordsOf('children')} ?${wordsOf('plus')} ?(?!${numberSource} )(?:\\p{L}+ )?${wordsOf('child')}`,
  'u',
);

/** How many children come along, in plain text. */
export function readChildren(text: string): number {
  const named = new Set(text.replace(babyGirl, ' ').match(child)).size + twinsIn(text);
  const counted = countAll(text.replace(joint, ', '), children);
  const some = has(text, 'severalChildren') ? 2 : has(text, 'children') ? 1 : 0;
  const all = oneMore.test(text) && counted > named ? counted + named : Math.max(counted, named);
  return all || some;
}
