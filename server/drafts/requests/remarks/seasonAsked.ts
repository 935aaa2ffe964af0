import blossoms from '../../../planner/guide/blossoms.json';
import { sightsOf } from '../../../planner/guide/places';
import type { CityRecord, Sight } from '../../../planner/guide/places.types';
import { isBathingTime } from '../../../planner/guide/season';
import { isAbout } from '../../orders/questionTopics';
import { says } from '../../orders/token';
import type { Language } from '../../orders/wordsOf';
import { cityOfDay, isInPlan } from '../../plan';
import { ofNamed, placesAsked, valueOf, type Question } from './asked';
import { openAsked, sightsAsked } from './guideAsked';
import type { Reply } from './offer';
import { quoted, textOf } from './quoted';
import { sightOrTrip } from './tips/dayTripsAsked';
import { seasonOf } from './seasonOf';
import { citiesAsked, newAsked } from './tips/tipsAsked';
import { wordAsked } from './tips/wordAsked';

/** So many places are named for it. */
const MOST = 3;

/** In which words the guide speaks of them. */
const flowers = {
  cherries: /\bcherr(?:y|ies)\b/i,
  tulips: /\btulips\b/i,
  jacarandas: /\bjacarandas?\b/i,
  oranges: /\borange trees\b/i,
  leaves: /\b(?:maples|red leaves)\b/i,
};
type Flower = keyof typeof flowers;
const all = Object.keys(flowers) as Flower[];

/** Also where a market is called after them: "are the flower fields in bloom?" */
const flowersIn = ({ text, words }: Question): Flower[] =>
  all.filter((flower) => isAbout(text, flower, words.language as Language));
export const isAboutFlowers = (question: Question) =>
  flowersIn(question).length > 0 && !(['price', 'way', 'open', 'worth'] as const).some(question.is);

/** When they are in bloom in a town, and where. */
function bloomIn(city: CityRecord, flower: Flower, { plan, words }: Question): string[] {
  const times: Partial<Record<Flower, string[]>> | undefined =
    blossoms[city.city as keyof typeof blossoms];
  const [from, to] = times?.[flower] ?? [];
  if (!from || !to) return [];
  const isThere = ({ summary, tips, photo_spots: photos }: Sight) =>
    flowers[flower].test(`${summary} ${tips} ${photos}`);
  const places = sightsOf(city)
    .filter(isThere)
    .sort((one, other) => Number(isInPlan(plan, other.id)) - Number(isInPlan(plan, one.id)))
    .slice(0, MOST)
    .map(({ name }) => name);
  const [year = '2027'] = plan.days[0]?.record.date?.split('-') ?? [];
  const told = {
    place: words.place(city.city),
    from: words.date(`${year}-${from}`),
    to: words.date(`${year}-${to}`),
  };
  return [
    words.say(`bloom_${flower}`, told),
    ...(places.length ? [words.say('tips', { places: words.list(places) })] : []),
  ];
}

/** "Will the cherry trees be in bloom?", "where's the best place for tulips?" */
export function flowersAsked(question: Question): string | null {
  const lines = citiesAsked(question).flatMap((city) =>
    flowersIn(question).flatMap((flower) => bloomIn(city, flower, question)),
  );
  return lines.join('\n') || null;
}

const others = ['price', 'gratis', 'open', 'clothes', 'pack', 'booking', 'worth'] as const;

/** "Is the sea warm enough for a swim?", and not "is the pool free?" */
export const isAboutSwimming = ({ is }: Question) => is('swim') && !others.some(is);

const warm = /\b(?:thermal|baths?|onsen|hot springs?|spa|pools?)\b/i;

/** Whether people swim there in that month, and where. Hot springs are always warm. */
export function swimAsked(question: Question): Reply | null {
  const { tokens, plan, words, telling } = question;
  const [place] = placesAsked(question).filter(({ known }) => known?.type !== 'area');
  const [named] = says(tokens, 'place') ? sightsAsked(ofNamed(question)) : [];
  if (named && warm.test(textOf(named))) return null;
  // "Is May too early for swimming at Ostia?" isn't about its ruins.
  const sight = named && /^(?:beach|lake|island)$/.test(named.kind) ? named : undefined;
  const [city] = citiesAsked(question, place);
  const date = plan.days.find((day) => cityOfDay(day) === city)?.record.date;
  const month =
    valueOf<number>(tokens, 'month') ?? (date ? Number(date.slice(5, 7)) : telling.month);
  if (!city) return null;
  const isWarm = isBathingTime(city.lat, month);
  const usual = words.say(isWarm ? 'swim_season' : 'swim_cold', { month: words.month(month) });
  const known = quoted(
    sight ? [sight] : [],
    (text) => /\bsw[ia]m|\blifeguards?\b/i.test(text),
    question,
  );
  const when = tokens.filter(({ is }) => /^(?:days|town)$/.test(is));
  const beach = { is: 'kind', value: 'beach', said: '', isA: true };
  const tips = sight || !isWarm ? null : sightOrTrip({ ...question, tokens: [...when, beach] });
  if (!tips || typeof tips === 'string') return [usual, ...known, tips ?? []].flat().join('\n');
  return { ...tips, reply: `${usual}\n${tips.reply}` };
}

/** "Are there Christmas markets yet?": when, and not that of every day. */
export const isAboutChristmas = (question: Question) =>
  question.is('christmasMarket') && christmasMarkets(question).length > 0;
const christmasMarkets = (question: Question): Sight[] =>
  citiesAsked(question)
    .flatMap(sightsOf)
    .filter(({ name }) => /\bChristmas Market\b|\bWinter (?:Village|Wonderland)\b/.test(name));

export function christmasAsked(question: Question): Reply | null {
  const [one] = christmasMarkets(question) as [Sight];
  const place = { is: 'place', value: { key: `d:${one.id}`, name: one.name }, said: '' };
  const when = question.tokens.filter(({ is }) => /^(?:days|date)$/.test(is));
  const own = { ...question, tokens: [place, ...when] };
  const isOfHours = question.is('open') || question.is('when') || isInPlan(question.plan, one.id);
  return isOfHours
    ? [openAsked(own) ?? [], seasonOf(one, question.words) ?? []].flat().join('\n')
    : newAsked(own);
}

/** "Is there a festival on?": only the guide may know of one. */
const isEvent = (said: string, { words }: Question) =>
  isAbout(said, 'events', words.language as Language);
/** "The festival" is no Festival Theatre. */
const ownOf = (question: Question) =>
  question.tokens.filter(({ said }) => !isEvent(said, question));
export const isAboutEvents = (question: Question) =>
  isEvent(question.text, question) && !says(ownOf(question), 'place', 'days');

export const eventsAsked = (question: Question): Reply =>
  wordAsked({ ...question, tokens: ownOf(question) }) ?? question.words.say('events_open', {});
