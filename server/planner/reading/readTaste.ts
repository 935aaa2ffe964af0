/*
 * Turns the plain text of a request and its focus tags into one taste: interests, budget level,
 * pace, stay, diets and party. The text passes through the budget reader first and then the diet
 * reader, each handing on a rest, and what remains is what the other readers see. Patterns built
 * once at load decide whether an interest is wanted, refused or wanted only in small doses. Focus
 * tags add to what the words say and stand in where the words are silent.
 */
import {
  has,
  interestPatterns,
  interestPatternsFor,
  soughtPatterns,
  wordsOf,
} from '../words/lexicon';
import { attitudeTo, dreadsMornings, staysLow, walksLittle } from './dislikes';
import { readAges } from './readAges';
import { readBudget } from './readBudget';
import { readDiets } from './readDiets';
import { readParty } from './readParty';
import { readStayKind } from './readStayKind';
import type { Taste } from './wish.types';

const thriftyTags = ['budget', 'backpacking', 'camping_trip'];
const generousTags = ['luxury', 'splurge'];

/** "Nothing luxurious but charming": what follows is wanted after all. */
const other =
  '(?:but|just|only|more|rather|mais|plutot|plus|surtout|aber|sondern|lieber|mehr|nur|dafur|sino|pero|mas|solo|mejor)';
/**
 * Source for up to `most` Latin words, each with its space, that halts before a word of contrast.
 * In "nothing big but luxurious" it takes "big " and can't pass "but", so the luxury isn't read as
 * refused.
 */
const nextWords = (most: number) => `(?:(?!${other} )\\p{Script=Latin}+ ){0,${most}}`;

const small = '(?:(?:of|the|in|time|de|du|des|les|la|le|los|las|el|en|der|die|den) )';
/**
 * "Can't wait" is left out, as it is eagerness and no refusal.
 */
const no = `(?:${wordsOf('without')}|${wordsOf('seen')}|(?<!\\p{L})\\p{L}+n't(?! wait|\\p{L}))`;
/** "A few museums" and "un peu de shopping" are wishes, "few museums" isn't. */
const fewer = `(?:${no} (?:\\p{L}+ ){0,3}${wordsOf('many')}|(?<!(?<!\\p{L})(?:a|un|ein) )${wordsOf('fewer')})`;
/** "Not too many museums or churches" */
const listed = `(?:${small}{0,2}\\p{L}+ (?:and|or|et|ou|ni|und|oder|y|o) (?:d'|de )?)?`;

/** "Not too many museums", "peu de musées", "美術館は少なめ" */
const kept = (source: string) =>
  `${fewer}'? ?${listed}${small}{0,3}(?:${source})|(?:${source}) ?(?:[はもがを은는이가을도]|和)? ?${wordsOf('fewerAfter')}|${no} ?(?:${source}) كثيره?`;

/**
 * Without the `g` flag, because `test` on a global pattern would remember its position from one
 * request to the next.
 */
const isSparing = new Map(
  interestPatterns.map(([tag, { source }]) => [tag, new RegExp(kept(source), 'u')]),
);
/** "Nothing too luxurious" */
const notGenerous = new RegExp(
  `(?:${no}|nothing|nichts|rien|nada) ?${nextWords(2)}${wordsOf('generous')}|${wordsOf('generous')} ?${wordsOf('leftOut')}`,
  'gu',
);

/** "We sleep in a hostel" */
const sleepsInside = /sleep in (?=an? |the |our |\p{L}*(?:hostel|hotel|apartment|tent))/gu;

/** "Not too much walking" is a choice, and "My mother can't do much walking" isn't. */
const lessWalking = new RegExp(
  `(?<!(?:can|can't|cannot|kann|konnen|peu[tx]|peuvent|puede|pueden|puedo) (?:\\p{L}+ )?)${wordsOf('lessWalking')}`,
  'gu',
);

/** Who can't walk far or climb. */
export function isGentle(plain: string, focusTags: string[]): boolean {
  // A mere preference for less walking goes first, so that it can't pass for frailty; `readTaste`
  // still counts it for `shortWays`.
  const text = plain.replace(lessWalking, ' ');
  return has(text, 'gentle') || walksLittle(text) || focusTags.includes('seniors');
}

/** `said` is plain and without dates. */
export function readTaste(
  said: string,
  focusTags: string[],
  days: number,
  isBooking = false,
): Taste {
  const { level, rest } = readBudget(said, isBooking);
  // "Kein Fleisch essen" isn't "no food".
  const { diets, rest: text } = readDiets(rest);
  const tagged = (...tags: string[]) => tags.some((tag) => focusTags.includes(tag));
  const { adults, kids } = readParty(text, tagged('family_friendly'), tagged('couples', 'groups'));
  // Otherwise "not too much walking" could count as a refusal of an interest whose words it
  // contains.
  const wishes = text.replace(lessWalking, ' ');
  const named = interestPatternsFor(text).flatMap(([tag, pattern]) => {
    const attitude = attitudeTo(pattern, wishes);
    // A sparing phrase outweighs either attitude: "don't want many museums" gives "mixed", not
    // "against". Interests without an attitude drop out.
    return attitude ? { tag, attitude: isSparing.get(tag)!.test(text) ? 'mixed' : attitude } : [];
  });
  const tagsThat = (how: string) =>
    named.flatMap(({ tag, attitude }) => (attitude === how ? tag : []));
  const isThrifty = has(text, 'thrifty') || tagged(...thriftyTags);
  // Refused luxury is cut out before the search, or "nothing too luxurious" would raise the budget
  // to 3.
  const isGenerous = has(text.replace(notGenerous, ' '), 'generous') || tagged(...generousTags);
  const gentle = isGentle(text, focusTags);
  const shortWays = gentle || has(text, 'lessWalking');
  // Gentle implies short ways, and these imply a relaxed pace, even where the text also asks for
  // full days.
  const isSlow = shortWays || has(text, 'relaxed') || tagged('relaxed_pace', 'wellness');
  // A stated budget level wins, worked out from the days and all heads, kids included. Failing
  // that, thrift beats luxury, and 2 is the middle. Ages beyond the number of kids are dropped.
  return {
    interests: [...new Set([...focusTags, ...tagsThat('for')])],
    avoided: tagsThat('against'),
    sparing: tagsThat('mixed'),
    budget: level?.(days, adults + kids) ?? (isThrifty ? 1 : isGenerous ? 3 : 2),
    pace: isSlow ? 'relaxed' : has(text, 'full') ? 'full' : 'normal',
    gentle,
    shortWays,
    staysLow: staysLow(text),
    sleepsIn: has(text.replace(sleepsInside, ' '), 'lateStart') || dreadsMornings(text),
    stay: readStayKind(text),
    diets,
    named: [],
    sought: soughtPatterns.flatMap(([kind, pattern]) =>
      attitudeTo(pattern, text) === 'for' ? kind : [],
    ),
    kids,
    ages: readAges(text).slice(0, kids),
    adults,
  };
}
