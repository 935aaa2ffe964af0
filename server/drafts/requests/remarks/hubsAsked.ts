import { kilometres } from '../../../planner/guide/distance';
import type { Airport, CityRecord } from '../../../planner/guide/places.types';
import { plainText } from '../../../planner/words/plainText';
import { says } from '../../orders/token';
import { cityOfDay } from '../../plan';
import { placesAsked, valueOf, whatsOf, type Named, type Question } from './asked';
import { citiesAsked } from './tips/tipsAsked';
import { bedOn, wayBetween } from './waysAsked';

const placeOf = ({ name, ...spot }: { name: string; lat: number; lng: number }): Named => ({
  name,
  spot,
  known: null,
});

/** "The centre" is where they stay. */
const isOfPlace = ({ tokens }: Question) =>
  tokens.some((token) => whatsOf(token).length && token.value !== 'centre');

/** "Marco Polo" of "Venice Marco Polo Airport" */
const isNamed = ({ name }: Airport, { city }: CityRecord, { text, tokens }: Question): boolean => {
  const own = plainText(
    name.replace(city, '').replace(/\b(?:International|Airport)\b/g, ''),
  ).trim();
  // "What's near the Brandenburg Gate?"
  const isOther = tokens.some(({ is, said }) => is === 'place' && said.includes(own));
  return own.length > 4 && plainText(text).includes(own) && !isOther;
};

/** "How do we get from the airport to the hotel?", "when should we leave for the airport?" */
export function isAboutAirport(question: Question): boolean {
  // "Marco Polo" is no San Polo then.
  const names = citiesAsked(question).flatMap(({ airports }) =>
    airports.map(({ name }) => plainText(name)),
  );
  const tokens = question.tokens.filter(({ said }) => !names.some((name) => name.includes(said)));
  // "Our flight is at four, when do we have to leave?"
  const isLeaving =
    says(tokens, 'leave', 'begin') || question.is('goingHome') || question.is('settingOff');
  const isFlying = question.is('landing') && question.is('when') && isLeaving;
  // "How long does it take from Narita to Shinjuku?"
  const isOfWay = question.is('length') || question.is('way');
  const isCalled = citiesAsked(question).some((city) =>
    city.airports.some((one) => isNamed(one, city, question)),
  );
  if (isCalled && isOfWay) return true;
  const isOther = isOfPlace({ ...question, tokens }) && !isOfWay;
  return (question.is('airport') || isFlying) && !isOther;
}

/** "Heathrow", and not "London", which all airports there are called. */
function isCalled({ name, iata }: Airport, text: string, all: Airport[]): boolean {
  if (text.includes(iata)) return true;
  const others = all.filter((one) => one.name !== name).map((one) => plainText(one.name));
  const own = plainText(name)
    .split(' ')
    .filter((word) => word.length > 3 && !others.some((other) => other.includes(word)));
  return others.length > 0 && own.some((word) => plainText(text).includes(word));
}

/** Fast trains and motorways lead there. */
const minutesOut = (km: number) => Math.round((20 + km * 1.6) / 5) * 5;

/** From the airports of a town to the hotel; who flies home wants to know when to be there, too. */
export function airportAsked(question: Question): string | null {
  const { plan, words, text, is, tokens } = question;
  const isBack = says(tokens, 'leave') || is('when') || valueOf(tokens, 'edge') === 'last';
  const at = isBack ? plan.days.length - 1 : 0;
  const city = cityOfDay(plan.days[at]!);
  if (!city) return null;
  const [place] = placesAsked(question);
  const bed =
    (place?.spot ? place : null) ??
    bedOn(Math.max(0, isBack ? at - 1 : at), plan) ??
    placeOf({ ...city, name: city.city });
  const named = city.airports.filter((one) => isCalled(one, text, city.airports));
  const ways = (named.length ? named : city.airports).map((airport) => {
    const [from, to] = isBack ? [bed.name, airport.name] : [airport.name, bed.name];
    const km = kilometres(airport, bed.spot ?? city);
    const told = { from, to, minutes: minutesOut(km), km: Math.round(km) };
    return words.say('way_by_transit', told);
  });
  return [...ways, ...(isBack ? [words.say('advice_airport', {})] : [])].join('\n') || null;
}

function stationsOf(city: CityRecord, { text, is }: Question) {
  const { station, southern_station: south, other_stations: others = [] } = city;
  const named = [station, south ?? [], others]
    .flat()
    .filter(({ name }) => plainText(text).includes(plainText(name)));
  return named.length || !is('station') ? named : [station];
}

/** "Are we staying near the station in Florence?", "how do we get to the hotel from Gare du Nord?" */
export function stationAsked(question: Question): string | null {
  const { plan, is, tokens } = question;
  const towns = tokens.filter((token) => token.is === 'town');
  const [place] = placesAsked(question);
  // "How long is the walk from the station to the museum?"
  const isFrom = is('station') && !!place?.spot && (is('way') || is('length'));
  if (!isFrom && (!is('way') || towns.length > 1 || isOfPlace(question))) return null;
  const ways = citiesAsked(question).flatMap((city) => {
    const bed = bedOn(
      plan.days.findIndex((day) => cityOfDay(day) === city),
      plan,
    );
    return stationsOf(city, question).flatMap((station) => {
      const to = isFrom ? place : bed;
      return (to && wayBetween(placeOf(station), to, question)) ?? [];
    });
  });
  return ways.join('\n') || null;
}
