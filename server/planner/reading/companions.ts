import { has, numberSource, wordsOf } from '../words/lexicon';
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
/** "And I", "me and" */
export const andI = new RegExp(`${wordsOf('andI')}|${wordsOf('meAnd')}`, 'u');
/** "My sister is coming too", but not "wir kommen mit dem Zug" */
export const comes = `${anyOf(Object.values(comesOrStays.comes).flat())}(?! de[mr] )`;
/** "My sister stays at home" */
export const stays = anyOf(Object.values(comesOrStays.stays).flat());
/** "Visiting my sister", "my sister lives there", "友達に勧められて": they don't travel. */
export const apart = `(?:${anyOf(Object.values(comesOrStays.visits).flat())} ?${few}{0,2}${somebody}|${somebody} ?${anyOf(Object.values(comesOrStays.apart).flat())})`;
const taken = `${wordsOf('taking')} ?${few}{0,3}${somebody}`;
const mine =
  '(?<!\\p{L})(?:my|our|mein\\p{L}*|unser\\p{L}*|mon|ma|mes|notre|nos|mis?|nuestr[oa]s?) |我们?的?|私の|제 |우리 ';
/** "With my sister", "my sister and I", "me and my sister", "妹と" */
const joined = new RegExp(
  [
    `(?:${wordsOf('with')}|${wordsOf('taking')}|${mine}) ?${few}{0,4}(?:${numberSource})?${somebody}`,
    `${somebody}(?: ?(?:${numberSource} ?[人명名]|[둘셋넷]))? ?(?:${wordsOf('andMe')}|${wordsOf('takingAfter')})`,
    andI.source,
    comes,
  ].join('|'),
  'u',
);
const theirs =
  '(?<!\\p{L})(?:her|his|their|ihr\\p{L}*|sein\\p{L}*|sa|ses|leurs?|sus?) |[她他]们?的?|彼女?の';
const their = `(?:${mine}|${theirs}|の|و)`;
/** "Her parents", but not "two parents with a baby" */
const parentsToo = new RegExp(
  `${their}${wordsOf('parents')}|${wordsOf('with')} ?(?:\\p{L}+ )?${wordsOf('parents')}|${wordsOf('parents')} ?${wordsOf('andMe')}`,
  'u',
);

export const otherCouples = new RegExp(wordsOf('anotherCouple'), 'gu');

/** Whom a word means: "mum" is "mother", and one of the "parents". Languages share some of them. */
const meant = new Map(
  Object.values(kin).flatMap((pairs) =>
    pairs.flatMap(([both, her, him], at) => {
      const persons = [`${at} her`, `${at} him`];
      const named = [both, her, him].map((words) => words.split('|').map(plainText));
      return named.flatMap((words, who) =>
        words.map((word) => [word, who === 0 ? persons : [persons[who - 1]]] as const),
      );
    }),
  ),
);
const person = new RegExp(
  `(${theirs})?(?:(${wordsOf('spouse')})|(${wordsOf('parents')}|${wordsOf('companion')}))`,
  'gu',
);

/** Everybody who is named, once: one has one spouse. But "her parents" are others than "my parents". */
const personsIn = (text: string) =>
  new Set(
    [...text.matchAll(person)].flatMap(([, their, spouse, word]) => {
      const who = spouse ? [their ? spouse : 'spouse'] : (meant.get(word) ?? [word]);
      return who.map((one) => (their ? `their ${one}` : one));
    }),
  );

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
const friendsByName = (text: string): number =>
  byName.exec(text)?.[1].split(betweenNames).filter(Boolean).length ?? 0;

/** Nobody else goes: "祖父母と孫3人で" */
const allTogether = new RegExp(`${somebody}と${wordsOf('children')}(?:\\d+人)?で`, 'u');

/**
 * Whether somebody travels with those whom they name: "with my sister", but not "visiting my sister" or
 * "two friends in Rome". Who is considered, as in "my sister can't walk far", comes along.
 */
export function comesAlong(text: string, hasKids: boolean): boolean {
  if (allTogether.test(text)) return false;
  if (has(text, 'couple')) return true;
  if (has(text, 'parents')) return !hasKids || parentsToo.test(text);
  return joined.test(text) || walksLittle(text);
}

const ours = new RegExp(
  `(?<!\\p{L})(?:our|unser\\p{L}*|nos|nuestr[oa]s) (?:${wordsOf('companions')}|${wordsOf('parents')})|اصدقا[ءي]نا`,
  'u',
);
const us = new RegExp(`(?<!\\p{L})(?:us|nous|nos|nosotr[oa]s)(?!\\p{L})|${wordsOf('we')}`, 'u');
const guests = new RegExp(`${comes}|${taken}`, 'u');
/** Whether two take somebody along: "our friends", "my parents are joining us", "we're taking Grandma". */
export const joinsUs = (text: string): boolean =>
  ours.test(text) || (us.test(text) && guests.test(text));

/** How many grown-ups a text names, each once: "my wife, her parents and two friends". */
export function companionsIn(said: string): number {
  // "子供2人で" are no two grown-ups.
  const text = said
    .replace(children, ' , ')
    .replace(spousesKin, '$1, her $2')
    .replace(kinOfSpouse, ' her $1, $2');
  const pairs = new Set(text.match(otherCouples)).size;
  const others = text.replace(otherCouples, ' , ');
  const several = friendsByName(others) || countAll(others, friends);
  const named = others.replace(friends, ' , ');
  const isCouple = has(named.replace(person, ' , '), 'couple') && !has(named, 'spouse');
  return pairs * 2 + several + personsIn(named).size + Number(isCouple);
}
