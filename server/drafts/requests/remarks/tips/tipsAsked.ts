import { isSnackBar, isTable } from '../../../../planner/days/chooseMeals';
import { frameOf } from '../../../../planner/guide/calendar';
import { feeds } from '../../../../planner/guide/diets';
import { kitchenOf } from '../../../../planner/guide/dishes';
import { kilometres } from '../../../../planner/guide/distance';
import { windowsOn } from '../../../../planner/guide/openHours';
import { allCities, cityOf, restaurantsOf, sightsOf } from '../../../../planner/guide/places';
import type { CityRecord } from '../../../../planner/guide/places.types';
import { entriesOf } from '../../../../trips/hours/dayEntries';
import { knownPlace, plainTaste, spotOf } from '../../../../trips/hours/stopEntries';
import type { Found } from '../../../orders/apply/found';
import { says } from '../../../orders/token';
import { aboutHours } from '../../../../talk/answerQuestion';
import { isUsual } from '../../../hours/mealTables';
import { cityOfDay, isInPlan } from '../../../plan';
import { daysAsked, placesAsked, valueOf, type Named, type Question } from '../asked';
import { entriesOn, told } from '../hoursAsked';
import type { Reply } from '../offer';
import { seasonOf } from '../seasonOf';
import { bedOn, wayBetween, wayOut } from '../waysAsked';
import { offerOf } from './offerOf';
import { dishIn } from '../../wishes/dishIn';
import { isEatery, soughtIn, type Sought, type Spot } from './soughtIn';

/** As far as people go for a table and for a sight, and where there is nothing else, in kilometres. */
const [NEAR, NEARBY, FARTHEST] = [1.2, 2, 2.5];
/** So many are named at once. */
const MOST = 2;
/** In days: what is shut for longer has a summer break. */
const BREAK = 30;

/** "Near the Pantheon", "round the corner from our hotel" */
export function nearAsked(question: Question): Named | null {
  const { tokens, plan, is } = question;
  if (is('hotel') || says(tokens, 'hotel')) return bedOn(daysAsked(question)?.[0] ?? 0, plan);
  const beside = tokens.filter((token) => token.is === 'place' || token.case === 'near');
  return placesAsked({ ...question, tokens: beside })[0] ?? null;
}

/** The towns that a question is about: where it says, or else all of the trip. */
export function citiesAsked(question: Question, near: Named | null = null): CityRecord[] {
  const { tokens, plan } = question;
  const town = valueOf<string>(tokens, 'town');
  const there = near?.known ? cityOf(near.known.place.id) : null;
  const named = there ?? allCities().find(({ city }) => city === town);
  if (named) return [named];
  const days = daysAsked(question) ?? [...plan.days.keys()];
  return [...new Set(days.flatMap((at) => cityOfDay(plan.days[at]!) ?? []))];
}

/** "What would you suggest for dinner?": where none is planned yet. */
const hasOpenMeal = (city: CityRecord, { plan, tokens }: Question): boolean =>
  plan.days.some(
    (day) =>
      cityOfDay(day) === city &&
      entriesOf(day).some(({ meal, stop }) => !stop && meal === valueOf(tokens, 'meal')),
  );

/** Better comes what people go there for, and worse what only somebody asks for. */
function lesser(place: Spot, city: CityRecord, sought: Sought, question: Question): number {
  const { isMeal, isBetter = (sight) => city.sights.includes(sight) } = sought;
  if (!isEatery(place)) return isBetter(place) ? 0 : 1;
  const isLocal = city.restaurants.some(({ cuisine }) => cuisine === place.cuisine);
  const isCheap = says(question.tokens, 'cheap');
  // Better tables cost more, but the dearest are for who asks for them.
  const isDear = isCheap || !isUsual(place);
  const price = isMeal ? (isDear ? place.price : -place.price) / 10 : 0;
  return (isLocal ? 0 : 1) + (hasOpenMeal(city, question) ? 0 : 2) + price;
}

/** What the guide has of it and the plan hasn't: the nearest first, or else the best of each town. */
export function newOnes(question: Question, sought: Sought, near: Named | null): Spot[] {
  const { plan, telling } = question;
  const isFree = (place: Spot) =>
    place.id !== near?.known?.place.id &&
    !isInPlan(plan, place.id) &&
    !plan.unwanted?.includes(`d:${place.id}`) &&
    (!isEatery(place) || feeds(place, telling.diets));
  const all = citiesAsked(question, near)
    .flatMap((city) =>
      [...sightsOf(city), ...restaurantsOf(city)]
        .filter(sought.suits)
        .map((place, rank) => ({ place, rank, last: lesser(place, city, sought, question) })),
    )
    .sort((one, other) => one.last - other.last || one.rank - other.rank)
    .map(({ place }) => place)
    .filter(isFree);
  const { spot } = near ?? {};
  if (!spot) return all;
  const away = (place: Spot) => kilometres(spot, place);
  const there = all.sort((one, other) => away(one) - away(other));
  const nearest = there.filter((place) => away(place) <= (isEatery(place) ? NEAR : NEARBY));
  // What children like, they go farther for.
  const isFarther = (place: Spot) =>
    isEatery(place) ? away(place) <= FARTHEST : !!sought.isBetter;
  return nearest.length
    ? nearest
    : there.filter(isFarther).slice(0, sought.isBetter ? MOST * 2 : 1);
}

/** The guide says in English what is good about a place. */
export function praised(places: Spot[], { words }: Question): string[] {
  if (words.language !== 'en')
    return [words.say('tips', { places: words.list(places.map(({ name }) => name)) })];
  return places.map(({ name, summary }) => `${name}: ${summary.split(/(?<=[.!?]) /)[0]}`);
}

/** What they look for, as far as it is planned already. */
function ownOnes(question: Question, { suits, isAny, isMeal }: Sought): Found[] {
  if (isAny || isMeal) return [];
  const cities = citiesAsked(question);
  const days = valueOf<number[]>(question.tokens, 'days') ?? null;
  return entriesOn(question, days).filter(({ entry: { stop, meal }, at }) => {
    const known = stop && !meal ? knownPlace(stop) : null;
    const isSpot = known?.type === 'sight' || known?.type === 'restaurant';
    return isSpot && suits(known.place) && cities.includes(cityOfDay(question.plan.days[at]!)!);
  });
}

/** The day on which they are there. */
function dateThere({ plan, tokens }: Question, near: Named | null): string | null | undefined {
  const at = valueOf<number[]>(tokens, 'days')?.[0] ?? near?.at;
  return at === undefined ? null : plan.days[at]!.record.date;
}

/** When it is open then. */
function hoursThen(question: Question, place: Spot, near: Named | null) {
  const date = dateThere(question, near);
  return date ? aboutHours(place, date, question) : null;
}

/** Where no house is known for a dish: that, and what comes nearest to it. */
function alikeAsked(question: Question): Reply | null {
  const { tokens, words } = question;
  const value = kitchenOf(dishIn(tokens) ?? '');
  if (!value && !tokens.some(({ sort }) => sort)) return null;
  const none = words.say('no_house_known', {});
  const known = tokens.map((token) =>
    token.is === 'dish' ? { ...token, value } : { ...token, sort: undefined },
  );
  const found = tipsAsked({ ...question, tokens: known });
  if (!found || typeof found === 'string') return [none, found ?? []].flat().join('\n');
  return { ...found, reply: `${none}\n${found.reply}` };
}

/** What is open on the day that is asked about, or else on any: a Christmas market is none for April. */
function openOnes({ plan }: Question, places: Spot[], date?: string | null): Spot[] {
  const dates = date ? [date] : plan.days.flatMap(({ record }) => record.date ?? []);
  const isOpen = (place: Spot) => dates.some((one) => windowsOn(place, frameOf(one)).length > 0);
  return places.filter((place) => !dates.length || place.hours === 'always' || isOpen(place));
}

/** "Is there a good gelato place near the Pantheon?", "what are we missing in Rome?" */
export function tipsAsked(question: Question): Reply | null {
  const sought = soughtIn(question);
  if (!sought) return null;
  const near = nearAsked(question);
  // "A museum that we haven't got yet"
  const own = near || says(question.tokens, 'not') ? [] : ownOnes(question, sought);
  // "Is there a market in Florence?"
  const isEnough = !question.is('advice') && !question.is('children');
  // "Can we shop there?"
  const [only, ...others] = says(question.tokens, 'it', 'there') ? own : [];
  const fits =
    only && !others.length
      ? [question.words.say('food_fits', { places: only.entry.stop?.name ?? '' })]
      : [];
  if (own.length && isEnough) return [...fits, told(own, question)].join('\n');
  const planned = own.length && own.length <= MOST ? [told(own, question)] : [];
  const date = dateThere(question, near);
  const all = openOnes(question, newOnes(question, sought, near), date);
  // "Is there a park near the museum?", when they go there anyway
  const isNear = ({ entry: { stop } }: Found) => {
    const spot = near?.spot && stop && spotOf(stop);
    return !!spot && kilometres(near.spot!, spot) <= NEARBY;
  };
  const there = all.length || !near ? [] : ownOnes(question, sought).filter(isNear);
  if (there.length) return told(there, question);
  if (!all.length) {
    const isShut = !!date && newOnes(question, sought, near).length > 0;
    // "Is there a market on Sunday?"
    const none = isShut ? question.words.say('no_other_then', {}) : null;
    // "Is there any flamenco on Tuesday?", when they see some on Wednesday
    const anyDay = question.tokens.filter(({ is }) => is !== 'days');
    const elsewhen = near || isShut ? [] : ownOnes({ ...question, tokens: anyDay }, sought);
    const known = elsewhen.length ? told(elsewhen, question) : null;
    return planned[0] ?? alikeAsked(question) ?? none ?? known;
  }
  const offer = offerOf(question, all, sought, near);
  const places = [...new Set([...(offer ? [offer.place] : []), ...all])].slice(0, MOST);
  const [first] = places;
  const way = near && wayBetween(near, { name: first!.name, spot: first!, known: null }, question);
  const hours = offer ? null : hoursThen(question, first!, near);
  const reply = [...planned, ...praised(places, question), way ?? [], hours ?? []].flat();
  const named = places.map(({ id, name }) => ({ key: `d:${id}`, name }));
  return offer
    ? { reply: [...reply, offer.says].join('\n'), order: offer.order, named }
    : reply.join('\n');
}

/** In place of a table that isn't for them, one that cooks for them, or at least isn't against it. */
export function tableInstead(question: Question, table: Named, isGood: (place: Spot) => boolean) {
  const sought: Sought = {
    isMeal: true,
    suits: (place) =>
      isEatery(place) && isTable(place, plainTaste) && !isSnackBar(place) && isGood(place),
  };
  const near = newOnes(question, sought, table);
  const all = near.length ? near : newOnes(question, sought, { ...table, spot: null });
  const offer = offerOf(question, all, sought, table);
  return offer && { ...offer, reply: [...praised([offer.place], question), offer.says].join('\n') };
}

/** "A port tasting on Thursday afternoon", when they are still in Lisbon then: that, and the question without its day. */
function inItsTown(question: Question, place: Spot): [string[], Question] {
  const { plan, words, tokens } = question;
  const home = cityOf(place.id);
  const days = valueOf<number[]>(tokens, 'days') ?? [];
  if (!home || !days.length || days.some((at) => cityOfDay(plan.days[at]!) === home))
    return [[], question];
  const away = words.say('lies_elsewhere', { place: place.name, town: words.place(home.city) });
  return [[away], { ...question, tokens: tokens.filter(({ is }) => is !== 'days') }];
}

/** "Is there time to see the Borghese Gallery?", which isn't in the plan. */
export function newAsked(question: Question): Reply | null {
  const [known] = placesAsked(question).flatMap((one) => one.known ?? []);
  if (!known || !/^(?:sight|restaurant|day_trip)$/.test(known.type)) return null;
  const place = known.place as Spot;
  const [away, own] = inItsTown(question, place);
  const offer = offerOf(own, [place], { suits: () => true, isMeal: isEatery(place) }, null);
  // "Is the opera on in July?"
  const least = openOnes(question, [place]).length ? undefined : BREAK;
  const season = isEatery(place) ? null : seasonOf(place, question.words, least);
  const way = known.type === 'day_trip' ? wayOut(known.place, question.words) : null;
  const more = [season ?? [], way ?? []].flat();
  const about = [...away, ...praised([place], question), ...more];
  if (offer) return { reply: [...about, offer.says].join('\n'), order: offer.order };
  // "Is the Oktoberfest on then?", "is the salt mine ok with claustrophobia?" ask for no room.
  const isWish = says(question.tokens, 'can', 'see', 'free', 'want') || question.is('spare');
  const isToKnow = /[?？؟]/.test(question.text) && (!!season || !isWish);
  const none = question.words.say('no_room', { place: place.name });
  return [...about, ...(isToKnow ? [] : [none])].join('\n');
}
