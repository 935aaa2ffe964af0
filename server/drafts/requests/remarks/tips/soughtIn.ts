import { serves } from '../../../../planner/guide/dishes';
import { isSnackBar, isTable } from '../../../../planner/days/chooseMeals';
import { sightsOf } from '../../../../planner/guide/places';
import type { Restaurant, Sight } from '../../../../planner/guide/places.types';
import type { DayEntry } from '../../../../trips/hours/dayEntries';
import { plainTaste } from '../../../../trips/hours/stopEntries';
import { isTreat } from '../../../../planner/guide/treats';
import { plainText } from '../../../../planner/words/plainText';
import { serving, type Treat } from '../../../doing/coffee';
import { isForKids, isToPlay, played, suitsKind } from '../../../orders/apply/suits';
import { isOrdinary } from '../../../hours/mealTables';
import { dishIn } from '../../wishes/dishIn';
import { moodIn } from '../../wishes/tableMoods';
import { isLike, VIEW } from '../../../orders/apply/eating/tablesLike';
import { without, type Topic } from '../../../orders/questionTopics';
import { isStrange, says, type Token } from '../../../orders/token';
import type { Language } from '../../../orders/wordsOf';
import { cityOfDay } from '../../../plan';
import { isThing, valueOf, type Question } from '../asked';

export type Spot = Sight | Restaurant;
export const isEatery = (place: Spot): place is Restaurant => 'cuisine' in place;

/** What somebody looks for and doesn't name. */
export interface Sought {
  suits: (place: Spot) => boolean;
  /** One sits down for lunch or dinner there. */
  isMeal?: boolean;
  /** Of these, they'd rather have one. */
  isBetter?: (place: Sight) => boolean;
  /** "Anything good", whatever that is. */
  isAny?: boolean;
}

const sight =
  (suits: (place: Sight) => boolean) =>
  (place: Spot): boolean =>
    !isEatery(place) && suits(place);
const eatery =
  (suits: (place: Restaurant) => boolean) =>
  (place: Spot): boolean =>
    isEatery(place) && suits(place);

const isForTreat = (kind: string): kind is Treat => kind === 'bar' || isTreat(kind);

/** "The museum's lift" and "near the steps" look for none of them. */
const isOpen = ({ is, value, case: role, isThe }: Token) =>
  is === 'dish' ||
  // "The nearest ice cream"
  ((!role || role === 'instead') && (!isThe || isTreat(String(value))));

const looking =
  'gap served advice worth highlight children bored rain gratis hidden goingHome leaving'.split(
    ' ',
  ) as Topic[];
/** Whether a question is about something that no list knows: "a babysitter", and not "anywhere good". */
export function isOfUnknown({ text, tokens, words }: Question): boolean {
  const rest = without(text, looking, words.language as Language);
  return tokens.some((one) => isThing(one) && rest.includes(one.said));
}

function tableIn(
  { text, words }: Question,
  tokens: Token[],
  kinds: string[],
  isToEat: boolean,
): Sought | null {
  // "No raw fish for her" looks for none.
  const before = tokens.slice(0, tokens.findIndex(({ is }) => is === 'dish') + 1);
  const dish = says(before, 'no', 'not') ? undefined : dishIn(tokens);
  if (dish) return { isMeal: true, suits: eatery((place) => serves(place, dish)) };
  // "Somewhere with live music for dinner"
  const mood = moodIn(tokens, text, words.language as Language);
  if (mood) {
    // Children want no jazz with their pizza.
    const isFit = (place: Restaurant) => !/^(?:children|quiet)$/.test(mood) || isOrdinary(place);
    const isMeant = isLike(mood, { is: 'meal' } as DayEntry);
    return { isMeal: true, suits: eatery((place) => isMeant(place) && isFit(place)) };
  }
  const treat = says(tokens, 'breakfast') ? 'cafe' : kinds.find(isForTreat);
  if (treat) {
    const isNight = sight(({ kind }) => treat === 'bar' && kind === 'nightlife');
    const sort = tokens.find((one) => one.sort)?.sort;
    if (sort) return { suits: eatery((place) => serves(place, sort)) };
    return { suits: (place) => eatery(serving(treat))(place) || isNight(place) };
  }
  const isPlain = (place: Restaurant) =>
    isTable(place, plainTaste) && !isSnackBar(place) && isOrdinary(place);
  return isToEat || says(tokens, 'tables', 'meal')
    ? { isMeal: true, suits: eatery(isPlain) }
    : null;
}

const isNightly = ({ kind, best }: Sight) => kind === 'nightlife' || best === 'evening';

/** "Where can we see Caravaggio?": of what the guide speaks by that name. */
function isNamedIn({ text, tokens, plan }: Question): ((place: Sight) => boolean) | null {
  const strange = tokens.filter(isStrange).map(({ said }) => ` ${said} `);
  const names = (text.match(/(?<=[\p{L},] )\p{Lu}\p{L}{3,}/gu) ?? []).filter((word) =>
    strange.some((said) => said.includes(` ${plainText(word)} `)),
  );
  const tells = ({ summary, tips }: Sight) =>
    names.every((name) => `${summary} ${tips}`.includes(name));
  const isTold = plan.days.some((day) => {
    const city = cityOfDay(day);
    return !!city && sightsOf(city).some(tells);
  });
  return names.length && isTold ? tells : null;
}

const meant: Record<string, string[]> = { picnic: ['park', 'garden'] };
const ofKinds = (kinds: string[]) => (place: Sight) =>
  kinds.flatMap((kind) => meant[kind] ?? kind).some((kind) => suitsKind(kind)(place));

/** What a sight has to be for them, as far as they say. */
function wishesFor(question: Question, kinds: string[], isThere: boolean) {
  const { is, tokens } = question;
  const own = kinds.filter((kind) => kind !== 'family');
  // "Do the kids get in free?" looks for nothing.
  const isForChildren = is('children') && (isThere || is('advice') || own.length > 0);
  const isAfterDinner = (one: Token) => one.case === 'after' && one.value === 'dinner';
  const isEvening = valueOf(tokens, 'part') === 'evening' || tokens.some(isAfterDinner);
  return [
    ...(own.length ? [ofKinds(own)] : []),
    // "Is there a flamenco show?" is about no other.
    ...(Object.keys(played) as (keyof typeof played)[]).filter(is).map(suitsKind),
    // "Somewhere with live jazz", "where can we go dancing?"
    ...(own.some((kind) => /^(?:music|club)$/.test(kind)) ? [isNightly] : []),
    ...(isForChildren || kinds.includes('family') ? [isForKids] : []),
    // "Anything free to do on Wednesday?"
    ...(is('gratis') ? [({ price }: Sight) => price === 0] : []),
    ...(is('rain') ? [({ indoor }: Sight) => indoor] : []),
    ...(is('hidden') ? [({ tags }: Sight) => tags.includes('hidden_gems')] : []),
    ...(isEvening && !isForChildren ? [isNightly] : []),
  ];
}

/** "A good gelato place", "something for children", "anything that isn't in the plan"; null where nobody can know it. */
export function soughtIn(question: Question): Sought | null {
  const { is, tokens } = question;
  const isNamed = isNamedIn(question);
  if (isNamed) return { suits: sight(isNamed) };
  const isUnknown = isOfUnknown(question);
  const open = tokens.filter(isOpen);
  // "Is there a park where they can run around?", and not "do museums have lockers?"
  const kinds = open.flatMap((one) =>
    /^kinds?$/.test(one.is) && (one.isA || !isUnknown || isTreat(String(one.value)))
      ? (one.value as string)
      : [],
  );
  // "Which of the restaurants has the best view?"
  if (kinds.includes('viewpoint') && says(open, 'meal', 'tables'))
    return { isMeal: true, suits: eatery(isLike(VIEW, { is: 'meal' } as DayEntry)) };
  const table = tableIn(question, open, kinds, !kinds.length && is('eating'));
  if (table) return table;
  // "A market for vintage clothes"
  const known = tokens
    .filter(isStrange)
    .flatMap(({ told = [] }) => told)
    .filter((one) => one.kinds.some((kind) => kinds.includes(kind)));
  if (known.length) return { suits: sight(({ id }) => known.some(({ key }) => key === `d:${id}`)) };
  const isThere = is('exists') || is('about') || is('where') || says(open, 'all', 'stop', 'stops');
  const wishes = wishesFor(question, kinds, isThere);
  // "What's near the hotel?", "is there anything to see near the Uffizi?"
  const isNear = isThere && tokens.some((one) => one.is === 'near' || one.case === 'near');
  const isAny = isNear || (['advice', 'rain', 'gratis', 'hidden'] as const).some(is);
  if (isUnknown ? !kinds.length : !wishes.length && !isAny) return null;
  const isDay = ({ kind }: Sight) => kind !== 'nightlife' || wishes.includes(isNightly);
  return {
    suits: sight((place) => isDay(place) && wishes.every((suits) => suits(place))),
    isAny: !kinds.some((kind) => kind !== 'family'),
    ...(wishes.includes(isForKids) && { isBetter: isToPlay }),
  };
}
