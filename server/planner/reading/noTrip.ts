import { aimOf } from '../../../src/sentences/aims/aimOf';
import { has, isKnownWord, numberSource } from '../words/lexicon';
import { mayBeName } from '../words/ordinaryWords';
import { plainText } from '../words/plainText';
import { capitalsOf } from './capitals';
import { goesToEasternName } from './easternName';
import { readAges } from './readAges';
import { withoutPeople } from './readParty';

/** In words, without the places. */
const longestWish = 15;
const lengths = ['day', 'night', 'weekend', 'week'] as const;

const wordsIn = (text: string) => text.match(/[\p{L}\d]+/gu)?.length ?? 0;

interface Heard {
  /** The request in plain text without its places, and without its dates as well. */
  withoutPlaces: string;
  said: string;
  hasPlace: boolean;
  isDated: boolean;
  hasLength: boolean;
  /** So many sights and places to eat. */
  named: number;
}

/** Why a request is none for a trip that can be planned; null when it is one. */
export function noTripIn(query: string, heard: Heard): 'no_trip' | 'unknown_place' | null {
  const { withoutPlaces, said, hasPlace } = heard;
  const otherWords = wordsIn(withoutPlaces);
  // Recipes and reports have hours and dates as well.
  const isPasted = otherWords > longestWish && !hasPlace;
  const hasLength = heard.hasLength && (!isPasted || lengths.some((unit) => has(said, unit)));
  // Who writes down what to see has a trip in mind, unless it is a question.
  const isList = heard.named > 1 && (otherWords > longestWish || !has(withoutPlaces, 'otherTalk'));
  // "Lisbon with my two daughters who are 9 and 12"
  const isFamily = hasPlace && !/[?？؟]/.test(query) && readAges(said).length > 0;
  const { aim, certainty } = aimOf(query);
  const soundsLikeTrip = !isPasted && aim === 'trip' && certainty > 0;
  const isTravel =
    has(withoutPlaces, 'travel') ||
    hasLength ||
    (heard.isDated && !isPasted) ||
    isList ||
    isFamily ||
    (soundsLikeTrip && hasPlace);
  // A place with few words is a wish; "What is the capital of France?" is none.
  const hasGoal = hasPlace || has(withoutPlaces, 'away') || goesToName(query);
  const isShort = () => wordsIn(withoutPeople(withoutPlaces)) <= 8;
  const isTrip = isTravel || (hasGoal && !has(withoutPlaces, 'otherTalk') && isShort());
  if (!isTrip && !soundsLikeTrip) return 'no_trip';
  if (!hasPlace && (namesUnknownPlace(said, query) || goesToEasternName(query)))
    return 'unknown_place';
  // "I want the sea": the traveller is asked where and for how long.
  return isTrip ? null : 'no_trip';
}

/** "With my gran to Gimmelwald", wherever that is */
const goesToName = (query: string) =>
  [...query.matchAll(/(?<!\p{L})(?:to|nach|à|a) (\p{Lu}\p{L}{2,})/gu)].some(
    ([, name]) => !isKnownWord(plainText(name)),
  );

/** "calabre 1 semaine" */
const firstWord = new RegExp(`^(\\p{Script=Latin}{3,}) ${numberSource} `, 'u');

/** "A trip to Gimmelwald", "Gimmelwald 2 days": it goes somewhere, and we don't know where that is. */
function namesUnknownPlace(text: string, query: string): boolean {
  const strange = (text.match(/\p{Script=Latin}{3,}/gu) ?? []).filter(mayBeName);
  const names = strange.filter(capitalsOf(query));
  // A sentence begins with a capital, whatever it is about.
  const isSentence = strange.length > 3 && plainText(query).startsWith(names[0] ?? ' ');
  if (names.length > Number(isSentence)) return true;
  const first = firstWord.exec(text)?.[1];
  if (first && mayBeName(first)) return true;
  const goals = text.matchAll(
    /(?<!\p{L})(?:in|to|nach|a|en|au|في|الي) (?:the |my |la |el |le |l')?(\p{L}{3,})/gu,
  );
  return [...goals].some((goal) => mayBeName(goal[1]));
}
