import { kilometres } from './distance';
import { has, isKnownWord } from './lexicon';
import { allCities } from './places';
import type { PlanRequest } from './plan.types';
import { plainText } from './plainText';
import { readDates } from './readDates';
import { readLength } from './readLength';
import { readPlaces } from './readPlaces';
import { readTaste } from './readTaste';
import type { Taste, Wish, WishedPlace } from './wish.types';

export type ReadRequest = { wish: Wish } | { refused: 'no_trip' | 'unknown_place' };

/** What the traveller asks for. */
export function readRequest(request: PlanRequest): ReadRequest {
  const { query, focusTags, near, today } = request;
  const plain = plainText(query);
  const { places, rest: withoutPlaces } = readPlaces(query, plain, near);
  const dates = readDates(withoutPlaces, today);
  const length = readLength(dates.rest);
  const taste = readTaste(dates.rest, focusTags);
  const isDated = dates.fromDate !== null || dates.month !== null;
  const isTravel = has(withoutPlaces, 'travel') || length !== null || isDated;
  const otherWords = withoutPlaces.match(/[\p{L}\d]+/gu)?.length ?? 0;
  // A place with few words is a wish; "What is the capital of France?" is none.
  const isAsked = places.length > 0 && otherWords <= 8 && !has(withoutPlaces, 'otherTalk');
  if (!isTravel && !isAsked) return { refused: 'no_trip' };
  if (places.length === 0 && namesUnknownPlace(dates.rest)) return { refused: 'unknown_place' };

  const chosen = places.length > 0 ? null : choosePlace(taste, dates.month, near);
  const all = chosen ? [chosen.place] : places;
  const wish = {
    places: all,
    days: dates.days ?? length ?? usualDays(all),
    daysNamed: dates.days !== null || length !== null,
    weekend: dates.fromDate === null && has(dates.rest, 'weekend'),
    fromDate: dates.fromDate,
    month: dates.month,
    taste,
    ...(chosen ? { placeReason: chosen.reason } : {}),
  };
  return { wish };
}

/** "A trip to Hallstatt": it goes somewhere, and we don't know where that is. */
function namesUnknownPlace(text: string): boolean {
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
    return { place: { type: 'city' as const, city: close }, reason: `You are near ${close.city}.` };
  }
  const value = (city: (typeof cities)[number]) => {
    const suiting = city.sights.filter((sight) =>
      sight.tags.some((tag) => taste.interests.includes(tag)),
    );
    const season = month === null || city.best_months.includes(month) ? 10 : 0;
    return season + suiting.length - (here ? kilometres(city, here) / 400 : 0);
  };
  const city = [...cities].sort((a, b) => value(b) - value(a) || a.id - b.id)[0]!;
  const reason = `You named no place, and ${city.city} fits what you wrote.`;
  return { place: { type: 'city' as const, city }, reason };
}
