import { has, isKnownWord, numberSource, wordsOf } from '../words/lexicon';
import { anyOf, plainText } from '../words/plainText';
import comesOrStays from './comesOrStays.json';
import { countAll, countOf } from './countPeople';
import { walksLittle } from './dislikes';
import kin from './kin.json';

const friends = countOf('companions');
const children = countOf('children');
/** "my sister", "my parents", "two friends" */
export const somebody = `(?:${(['companion', 'parents', 'companions', 'anotherCouple'] as const).map(wordsOf).join('|')})`;
const few = '(?:[\\p{L}\\d]+ )';
const some = `(?:${numberSource})?${somebody}`;
/** "And I", "me and" */
export const andI = new RegExp(`${wordsOf('andI')}|${wordsOf('meAnd')}`, 'u');
const pair = `(?:${wordsOf('couple')}|${wordsOf('spouse')})`;
const and = `(?: ?(?:[둘2二两俩]|두 ?(?=명))[人명]?)?,? ?(?:${wordsOf('plus')}|و) ?`;
/** "My sister is coming too" */
export const comes = anyOf(Object.values(comesOrStays.comes).flat());
/** "My sister stays at home" */
export const stays = anyOf(Object.values(comesOrStays.stays).flat());
/** "With my husband, our son and my mother" */
const listed = `${wordsOf('with')} ?${few}{0,2}(?:${pair}|${wordsOf('children')})(?:[, ]+[\\p{L}\\d]+){0,5}`;
/** "With my sister", "my sister and I", "me and my sister", "妹と": they travel, and aren't only spoken of. */
const joined = new RegExp(
  [
    `${wordsOf('with')} ?${few}{0,4}${some}`,
    `${wordsOf('taking')} ?${few}{0,3}${somebody}`,
    `${somebody}(?: ?(?:${numberSource} ?[人명名]|[둘셋넷]))? ?(?:${wordsOf('andMe')}|${wordsOf('takingAfter')})`,
    andI.source,
    wordsOf('withHer'),
    comes,
    `${listed}[, ]*${wordsOf('plus')} ${few}{0,2}${some}`,
    // "A couple and a mother", "my mother and my husband"
    `${pair}(?:${and}| (?=و))${few}{0,2}${some}`,
    `${somebody}${and}${few}{0,2}${pair}`,
  ].join('|'),
  'u',
);
const mine =
  '(?<!\\p{L})(?:my|our|mein\\p{L}*|unser\\p{L}*|mon|ma|mes|notre|nos|mis?|nuestr[oa]s?) |我们?的?|私の|제 |우리 ';
const theirs =
  '(?<!\\p{L})(?:her|his|their|ihr\\p{L}*|sein\\p{L}*|sa|ses|leurs?|sus?) |[她他]们?的?|彼女?の';
const their = `(?:${mine}|${theirs}|の|و)`;
/** "Her parents", but not "two parents with a baby" */
const parentsToo = new RegExp(
  `${their}${wordsOf('parents')}|${wordsOf('with')} ?(?:\\p{L}+ )?${wordsOf('parents')}|${wordsOf('parents')} ?${wordsOf('andMe')}`,
  'u',
);

/** With whose they are: "my parents", "her parents". */
const allOf = (name: 'companion' | 'parents' | 'spouse') =>
  new RegExp(`(?:(${mine})|(${theirs}))?(${wordsOf(name)})`, 'gu');
/** "My wife", but not "his wife" */
export const ownSpouse = new RegExp(`(?<!${theirs})${wordsOf('spouse')}`, 'u');
export const otherCouples = new RegExp(wordsOf('anotherCouple'), 'gu');
const [parents, spouses, singles] = (['parents', 'spouse', 'companion'] as const).map(allOf);

/** Whom a word means: "mum" is "mother", and one of the "parents". Languages share some of them. */
const meant = new Map(
  Object.values(kin).flatMap((pairs) =>
    pairs.flatMap(([both, her, him], at) =>
      [both, her, him].flatMap((words, who) =>
        words.split('|').map((word) => {
          const persons = [`${at} her`, `${at} him`];
          return [plainText(word), who === 0 ? persons : [persons[who - 1]]] as const;
        }),
      ),
    ),
  ),
);

/** Everybody who is named, once. But "her parents" are others than "my parents". */
function personsIn(found: RegExpExecArray[]): string[] {
  const named = found.map(([, , their, word]) => ({ their, all: meant.get(word) ?? [word] }));
  const isMine = (who: string) => named.some(({ their, all }) => !their && all.includes(who));
  return [
    ...new Set(
      named.flatMap(({ their, all }) =>
        all.map((who) => (their && isMine(who) ? `their ${who}` : who)),
      ),
    ),
  ];
}

const relative = `(${wordsOf('parents')}|${wordsOf('companion')})`;
const ownSpouses = `(${wordsOf('spouse')})`;
/** "My wife's parents", "妻の両親" */
const spousesKin = new RegExp(
  `${ownSpouses}(?:'s |[の的]|의? ?(?=\\p{Script=Hangul}))${relative}`,
  'gu',
);
/** "Los padres de mi mujer", "die Eltern meiner Frau" */
const kinOfSpouse = new RegExp(
  `${relative} (?:(?:of|de|von) (?:my|mi|ma|mon) |meine[rs] |(?=\\p{Script=Arabic}))${ownSpouses}`,
  'gu',
);

const nameNext = '(?:,? (?:and|und|et|y) | و|(?:이?랑|하고|와|과) ?|と|和)';
const byName = new RegExp(
  `${wordsOf('companions')}[ の]((?:\\p{L}{2,}, ){0,3}\\p{L}{2,}?${nameNext}\\p{L}{2,})`,
  'u',
);
const betweenNames = new RegExp(`, |${nameNext}`, 'u');

/** How many friends a text calls by their names: "our friends Tom and Anna". */
function friendsByName(text: string): number {
  const names = byName.exec(text)?.[1]?.split(betweenNames).filter(Boolean) ?? [];
  return names.some(isKnownWord) ? 0 : names.length;
}

/** "With my sister", and "my sister can't walk far": who is considered comes along. */
const comesAlong = (text: string) =>
  joined.test(text) ||
  walksLittle(text) ||
  has(text.replace(singles, ' ').replace(parents, ' '), 'gentle');

const us = /(?<!\p{L})(?:us|nous|nos|nosotr[oa]s)(?!\p{L})/u;
const taken = new RegExp(`${wordsOf('taking')} ?${few}{0,2}${somebody}`, 'u');
/** "My parents are joining us", "we're taking my parents" */
export const joinsUs = (text: string): boolean =>
  us.test(new RegExp(comes, 'u').exec(text)?.[0] ?? '') || (has(text, 'we') && taken.test(text));
/** Those of two. */
export const ourFriends = new RegExp(
  `(?<!\\p{L})(?:our|unser\\p{L}*|nos|nuestr[oa]s) (?:${wordsOf('companions')}|${wordsOf('parents')})|اصدقا[ءي]نا`,
  'u',
);

/** One has one, whatever they are called: "my wife", "my partner". "His wife" is another. */
function spousesIn(found: RegExpExecArray[]): number {
  const own = found.flatMap(([, my, , word]) => (my ? word : []));
  const isOther = (their: string | undefined, word: string) =>
    !!their || (own.length > 0 && !own.includes(word));
  return new Set(found.map(([, , their, word]) => isOther(their, word) && word)).size;
}

/** How many grown-ups a text names beside the traveller, one by one: "my wife, her parents and two friends". */
export function companionsIn(text: string, hasKids: boolean, isJoined = comesAlong(text)): number {
  // "子供2人で" are no two grown-ups.
  let rest = text
    .replace(children, ' , ')
    .replace(spousesKin, '$1, her $2')
    .replace(kinOfSpouse, ' her $1, $2');
  const take = (pattern: RegExp) => {
    const found = [...rest.matchAll(pattern)];
    rest = rest.replace(pattern, ' , ');
    return found;
  };
  const isWithParents = !hasKids || parentsToo.test(text) || has(text, 'spouse');
  const pairs = new Set(take(otherCouples).map(([said]) => said)).size;
  // "父母" are also a "父" and a "母", and "two friends" are no third.
  const elders = personsIn(take(parents));
  const spouse = spousesIn(take(spouses));
  const isCouple = spouse === 0 && has(rest, 'couple');
  const several = friendsByName(rest) || (isJoined ? countAll(rest, friends) : 0);
  const others = take(friends).join();
  const each = personsIn(take(singles)).filter(
    (who) => !elders.includes(who) && !others.includes(who),
  );
  return (
    pairs * 2 +
    (isWithParents ? elders.length : 0) +
    spouse +
    Number(isCouple) +
    several +
    (isJoined ? each.length : 0)
  );
}
