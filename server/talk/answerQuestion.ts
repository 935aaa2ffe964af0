import { dayAskedAbout, matchRequest } from '../../src/sentences/matchRequest';
import { emergencyNumbers } from '../../src/sentences/emergencies/countries';
import { plainRequest } from '../../src/sentences/plainRequest';
import { says } from '../../src/sentences/understand';
import type { Place, TripStop } from '../../src/records/trip';
import { addDays, daysUntil, frameOf } from '../planner/guide/calendar';
import { clothesFor } from '../planner/guide/climate';
import { sunOn } from '../planner/guide/daylight';
import { clockOf, windowsOn } from '../planner/guide/openHours';
import { placeRecord, type GuidePlace } from '../planner/guide/placeRecord';
import { allCities, cityOf } from '../planner/guide/places';
import type { CityRecord, Restaurant, Sight } from '../planner/guide/places.types';
import sockets from '../planner/guide/sockets.json';
import { readDates } from '../planner/reading/readDates';
import { cityOfPlaces, findPlaces } from '../planner/reading/findPlaces';
import { townsNamedIn } from '../planner/reading/readPlaces';
import { countryNames } from '../planner/words/countryNames';
import { anyOf, plainText } from '../planner/words/plainText';
import type { TripWords } from '../planner/words/tripWords';
import countries from '../trips/reports/countries.json';
import entryTexts from './entryTexts.json';
import { asksTheTime, asksWhen } from './asksTheTime';
import { exchanged } from './exchanged';
import topics from './questionWords.json';
import type { TripTown } from './tripTown';

type Topic = keyof typeof topics;

/** With where the traveller will be, for what holds in the whole country. */
interface Asked extends TripTown {
  words: TripWords;
  now: number;
  /** The stops of their own trips, those first that are most likely meant. */
  stops?: OwnStop[];
}

export interface OwnStop {
  stop: TripStop;
  /** From 1 */
  day: number;
}

const patterns = Object.entries(topics).map(
  ([topic, words]) =>
    [topic as Topic, new RegExp(anyOf(Object.values(words).flat()), 'u')] as const,
);

/** Any city of the country that a question names. */
const cityInCountry = (plain: string) =>
  allCities().find(({ country_code: code }) =>
    new RegExp(anyOf(countryNames().get(code) ?? []), 'u').test(plain),
  );

const timeIn = (city: CityRecord, now: number) =>
  new Date(now).toLocaleTimeString('en-GB', {
    timeZone: city.timezone,
    hour: '2-digit',
    minute: '2-digit',
  });

/** What holds in the whole country. */
function aboutCountry(topic: Topic | undefined, city: CityRecord, place: string, words: TripWords) {
  const { say, language } = words;
  const { tap_water } = countries[city.country_code as keyof typeof countries];
  if (topic === 'money') {
    const names = new Intl.DisplayNames([language], { type: 'currency' });
    return say('answer_money', { place, currency: names.of(city.currency) ?? city.currency });
  }
  if (topic === 'sockets')
    return say('advice_plugs', { types: sockets[city.country_code as keyof typeof sockets] });
  if (topic === 'water') return say(tap_water ? 'safety_tap_water' : 'safety_bottled_water', {});
  const country = words.country(city.country_code) ?? city.country;
  const numbers = emergencyNumbers(city.country_code);
  return topic === 'help' && numbers ? say('safety_numbers', { place: country, ...numbers }) : null;
}

/** The guide describes its places in English, which isn't how everybody asks. */
const describe = ({ summary }: { summary: string }, { say, language }: TripWords): string =>
  language === 'en' ? summary : say('answer_unknown', {});

const todayIn = ({ timezone }: CityRecord, now: number) =>
  new Date(now).toLocaleDateString('sv-SE', { timeZone: timezone });

/** The day there that a question names, or else today. Before a trip, "Monday" is one of its days. */
function dayAsked(question: string, city: CityRecord, { now, from }: Asked): string {
  const today = todayIn(city, now);
  const named = dayAskedAbout(question);
  const first = from && from > today && !/to(day|morrow)$/.test(named) ? from : today;
  return addDays(first, daysUntil(named, first));
}

const toFive = (minutes: number) => Math.round(minutes / 5) * 5;

/** "What time is sunset in Edinburgh?" */
function aboutSun(
  topic: 'sunset' | 'sunrise',
  day: string,
  city: CityRecord,
  { say, day: written }: TripWords,
) {
  const [rises, sets] = sunOn(city, frameOf(day));
  const isSet = topic === 'sunset';
  const time = clockOf(toFive(isSet ? sets : rises));
  return say(isSet ? 'sun_sets' : 'sun_rises', { day: written(day), time });
}

/** What suits the month that is named, or that of the trip, or this one. */
function whatToPack(question: string, city: CityRecord, { words, now, month, ...asked }: Asked) {
  const today = todayIn(city, now);
  const { fromDate, month: named } = readDates(plainText(question), today);
  const planned = city === asked.city ? month : undefined;
  const then = named ?? (fromDate ? Number(fromDate.slice(5, 7)) : planned);
  const clothes = clothesFor(city, then ?? Number(today.slice(5, 7)));
  return clothes && words.say(clothes, {});
}

function aboutCity(
  topic: Topic | undefined,
  city: CityRecord,
  question: string,
  asked: Asked,
): string {
  const { words, now } = asked;
  const { say, list, month } = words;
  const place = words.place(city.city);
  if (topic === 'sunset' || topic === 'sunrise')
    return aboutSun(topic, dayAsked(question, city, asked), city, words);
  if (topic === 'time' && !asksTheTime(plainText(question))) return say('answer_unknown', {});
  if (topic === 'time') return say('answer_time', { place, time: timeIn(city, now) });
  if (topic === 'months')
    return say('answer_months', { place, months: list(city.best_months.map(month)) });
  // What a city is known for doesn't tell what its metro costs.
  if (/^(prices|practical|ways)$/.test(topic ?? '')) return say('answer_unknown', {});
  return aboutCountry(topic, city, place, words) ?? describe(city, words);
}

/** Whether one pays to get in. Prices change too often for the guide. */
const aboutEntry = ({ name, price }: Sight, words: TripWords): string =>
  written(price ? 'paid' : 'free', { place: name }, words);

const written = (
  key: keyof typeof entryTexts,
  values: Record<string, string | number>,
  { language }: TripWords,
): string =>
  entryTexts[key][language as keyof typeof entryTexts.free].replace(/{{(\w+)}}/g, (_, name) =>
    String(values[name as string]),
  );

/** "Where is Giolitti?": its address, and when they will be there. */
function aboutPlace(
  { name, formatted_address: address }: Place,
  day: number | undefined,
  words: TripWords,
) {
  const told = { place: name ?? '', address: address ?? '' };
  return day ? written('planned', { ...told, day }, words) : written('there', told, words);
}

/** The stop of their own that a question names, though the guide may not know it. */
const ownStopIn = (plain: string, stops: OwnStop[]): OwnStop | undefined =>
  stops.find(({ stop: { name, other_names: others } }) => {
    const names = [name, ...(others ?? [])].filter((one) => !!one && one.length > 3);
    return new RegExp(anyOf(names as string[]), 'u').test(plain);
  });

/** When a place is open on a day. */
function aboutHours(
  place: Sight | Restaurant,
  day: string,
  { today, words }: { today: string; words: TripWords },
): string {
  if (place.hours === 'always') return words.say('answer_always_open', { place: place.name });
  const hours = windowsOn(place, frameOf(day)).map(
    ([open, close]) => `${clockOf(open)}–${clockOf(close)}`,
  );
  const told = { place: place.name, date: words.day(day), hours: words.list(hours) };
  if (day === today) return words.say(hours.length ? 'answer_open' : 'answer_closed', told);
  return words.say(hours.length ? 'answer_open_on' : 'answer_closed_on', told);
}

/** What the guide leaves to others: to partners, the bank, the consulate and the forecast. */
function leftToOthers(question: string, topics: Topic[], about: unknown, words: TripWords) {
  const { text } = plainRequest(question);
  if (says('carHire', text) || says('cruise', text)) return words.say('answer_partners', {});
  if (says('packageTour', text)) return words.say('answer_packages', {});
  const sums = exchanged(question, words.language);
  if (sums) return written('exchanged', sums, words);
  if (topics.includes('papers') && !topics.includes('where')) return words.say('advice_visa', {});
  return about === 'weather' || about === 'climate' ? words.say('answer_unknown', {}) : null;
}

/** The address of a place that the guide knows, or that stands in their own trip. */
function whereIs(
  plain: string,
  found: GuidePlace | undefined,
  city: CityRecord | null,
  { stops = [], words }: Asked,
) {
  const planned = found
    ? stops.find(({ stop }) => Number(stop.id) === found.place.id)
    : ownStopIn(plain, stops);
  const place = found && city ? placeRecord(found, city) : planned?.stop;
  return place?.formatted_address ? aboutPlace(place, planned?.day, words) : null;
}

/** Of the country that is named, or else of that where the traveller will be. */
function aboutAnyCountry(plain: string, topic: Topic | undefined, { city, isAhead, words }: Asked) {
  const named = cityInCountry(plain);
  const country = named && (words.country(named.country_code) ?? named.country);
  const answer = country && aboutCountry(topic, named, country, words);
  if (answer) return answer;
  const isThere = city && !(topic === 'help' && isAhead);
  return isThere ? aboutCountry(topic, city, words.place(city.city), words) : null;
}

/** Answers from the guide of the planner. It says so when the guide has no answer. */
export function answerQuestion(question: string, asked: Asked): string {
  const { words, now, stops = [] } = asked;
  const plain = plainText(question);
  const { page, about } = matchRequest(question).args;
  const needsHelp = page === 'safety';
  const topics: Topic[] = needsHelp
    ? ['help']
    : patterns
        .filter(([name, pattern]) => pattern.test(plain) && (!/^sun/.test(name) || asksWhen(plain)))
        .map(([name]) => name);
  const others = leftToOthers(question, topics, about, words);
  if (others) return others;

  const town = townsNamedIn(question).find((place) => place.type === 'city');
  // There is a Pantheon in Rome and one in Paris.
  const own = [...new Set(stops.flatMap(({ stop }) => cityOf(Number(stop.id)) ?? []))];
  const city =
    town?.type === 'city' ? town.city : (cityOfPlaces(question, own) ?? cityOfPlaces(question));
  const [found] = city ? findPlaces(question, city).found : [];
  const asksWhere = topics.includes('where') && !topics.includes('hours');
  const address = asksWhere && whereIs(plain, found, city, asked);
  if (address) return address;
  const there = city ?? asked.city;
  const isPacking = about === 'pack' || topics.includes('packing');
  const packed = isPacking && there && whatToPack(question, there, asked);
  if (packed) return packed;

  // "What time does it open?" doesn't ask what time it is.
  const asksHours = about === 'hours' || topics.some((name) => name === 'hours' || name === 'time');
  // "Tram 28" is a sight.
  const topic =
    found && asksHours ? 'hours' : topics.find((name) => !found || name !== 'practical');
  if (!city) {
    const answer = aboutAnyCountry(plain, topic, asked);
    if (answer) return answer;
    if (needsHelp) return words.say('answer_help', {});
    return words.say(topic === 'abilities' ? 'answer_abilities' : 'answer_unknown', {});
  }
  // What a taxi there costs is another question.
  const asksPrice = /^(prices|entry)$/.test(topic ?? '') && !topics.includes('practical');
  if (found && 'tags' in found.place && asksPrice) return aboutEntry(found.place, words);
  if (!found || (topic && topic !== 'hours')) return aboutCity(topic, city, question, asked);
  const { place } = found;
  if (topic !== 'hours') return describe(place, words);
  if (!('hours' in place)) return words.say('answer_unknown', {});
  const today = todayIn(city, now);
  return aboutHours(place, dayAsked(question, city, asked), { today, words });
}
