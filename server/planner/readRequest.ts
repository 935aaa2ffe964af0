import { kilometres } from './distance';
import { findPlaces } from './findPlaces';
import { has, isKnownWord } from './lexicon';
import { allCities } from './places';
import type { PlanRequest } from './plan.types';
import { readOwnPlan } from './ownPlan/readOwnPlan';
import { plainText } from './plainText';
import { readDates } from './readDates';
import { readBudget } from './readBudget';
import { readLength, readStays } from './readLength';
import { capitalsOf, readPlaces } from './readPlaces';
import { readTaste } from './readTaste';
import { isBathingTime } from './sightWorth';
import type { Taste, Wish, WishedPlace } from './wish.types';

export type ReadRequest = { wish: Wish } | { refused: 'no_trip' | 'unknown_place' };

/** In words, without the places. */
const longestWish = 15;
const sightsADay = 4;
const lengths = ['day', 'night', 'weekend', 'week'] as const;

/** What the traveller asks for. */
export function readRequest(request: PlanRequest): ReadRequest {
  const own = readOwnPlan(request);
  if (own) return { wish: own };
  const { query, focusTags, near, today } = request;
  const plain = plainText(query);
  const { places, rest: withoutPlaces } = readPlaces(query, plain, near);
  const dates = readDates(withoutPlaces, today);
  // "5days", "2kids"
  const said = dates.rest.replace(/(\d)(?=[a-z])/g, '$1 ');
  // "100 euros a day" is no length.
  const { rest: withoutMoney } = readBudget(said);
  const each = readStays(withoutMoney, places.length);
  const length = each?.reduce((sum, days) => sum + days) ?? readLength(withoutMoney);
  const asked = dates.days ?? length;
  const stays = length === asked ? each : null;
  const isDated = dates.fromDate !== null || dates.month !== null;
  const otherWords = withoutPlaces.match(/[\p{L}\d]+/gu)?.length ?? 0;
  // Recipes and reports have hours and dates as well.
  const isPasted = otherWords > longestWish && places.length === 0;
  const hasLength = length !== null && (!isPasted || lengths.some((unit) => has(said, unit)));
  const named = has(withoutPlaces, 'without') ? [] : namedSights(query, places);
  // Who writes down what to see has a trip in mind, unless it is a question.
  const isList = named.length > 1 && (otherWords > longestWish || !has(withoutPlaces, 'otherTalk'));
  const isTravel = has(withoutPlaces, 'travel') || hasLength || (isDated && !isPasted) || isList;
  // A place with few words is a wish; "What is the capital of France?" is none.
  const isAsked = places.length > 0 && otherWords <= 8 && !has(withoutPlaces, 'otherTalk');
  if (!isTravel && !isAsked) return { refused: 'no_trip' };
  if (places.length === 0 && namesUnknownPlace(said, query)) return { refused: 'unknown_place' };

  const usual = Math.max(usualDays(places), Math.ceil(named.length / sightsADay));
  const taste = { ...readTaste(said, focusTags, asked ?? usual), named };
  const chosen = places.length > 0 ? null : choosePlace(taste, dates.month, near);
  const all = chosen ? [chosen.place] : places;
  const wish = {
    places: all,
    days: asked ?? (chosen ? usualDays(all) : usual),
    stays,
    daysNamed: asked !== null,
    weekend: dates.fromDate === null && has(said, 'weekend'),
    fromDate: dates.fromDate,
    month: dates.month,
    taste,
    ...(chosen ? { placeReason: chosen.reason } : {}),
  };
  return { wish };
}

/** The places of the guide that somebody wants to see, or has written about. */
const namedSights = (query: string, places: WishedPlace[]) =>
  places
    .flatMap((place) => (place.type === 'city' ? findPlaces(query, place.city).found : []))
    .flatMap(({ type, place }) => (type === 'sight' || type === 'day_trip' ? [place.id] : []));

/** "A trip to Hallstatt", "Hallstatt 2 days": it goes somewhere, and we don't know where that is. */
function namesUnknownPlace(text: string, query: string): boolean {
  const strange = (text.match(/\p{Script=Latin}{3,}/gu) ?? []).filter((word) => !isKnownWord(word));
  const names = strange.filter(capitalsOf(query));
  // A sentence begins with a capital, whatever it is about.
  const isSentence = strange.length > 3 && plainText(query).startsWith(names[0] ?? ' ');
  if (names.length > Number(isSentence)) return true;
  const goals = text.matchAll(
    /(?<!\p{L})(?:in|to|nach|a|en|au|في|الي) (?:the |my |la |el |le |l')?(\p{L}{3,})/gu,
  );
  return [...goals].some((goal) => !isKnownWord(goal[1]!));
}

const usualDays = (places: WishedPlace[]) =>
  places.reduce((sum, { type }) => sum + (type === 'city' ? 3 : type === 'town' ? 2 : 7), 0);

/** A trip without a place: where the traveller is, or the city that suits the wishes best. */
function choosePlace(taste: Taste, month: number | null, near: PlanRequest['near']) {
  const cities = allCities();
  const here = near && { lat: near.latitude, lng: near.longitude };
  const close = here && cities.find((city) => kilometres(city, here) < 60);
  if (close) {
    return { place: { type: 'city' as const, city: close }, reason: 'near_you' as const };
  }
  const value = (city: (typeof cities)[number]) => {
    const suiting = city.sights.filter((sight) =>
      sight.tags.some((tag) => taste.interests.includes(tag)),
    );
    const season = month === null || city.best_months.includes(month) ? 10 : -15;
    const beaches = city.sights.filter(({ kind }) => kind === 'beach').length;
    const isWarm = Math.abs(city.lat) < 46 && (month === null || isBathingTime(city.lat, month));
    const sea = !taste.interests.includes('water_sports') ? 0 : isWarm ? beaches * 5 : -50;
    return season + sea + suiting.length - (here ? kilometres(city, here) / 400 : 0);
  };
  const city = [...cities].sort((a, b) => value(b) - value(a) || a.id - b.id)[0]!;
  return { place: { type: 'city' as const, city }, reason: 'fits_wish' as const };
}
