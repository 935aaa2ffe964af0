import { says } from '../../orders/token';
import { keysOn, cityOfDay, visitsOf, type Plan } from '../../plan';
import { clothesFor, usualWeather } from '../../../planner/guide/climate';
import type { CityRecord } from '../../../planner/guide/places.types';
import { knownPlace } from '../../../trips/hours/stopEntries';
import { placesAsked, valueOf, type Question } from './asked';
import { sightsAsked } from './guideAsked';
import type { Reply } from './offer';
import { quoted } from './quoted';
import { climbAsked, clothesAsked } from './sightsAsked';
import { citiesAsked } from './tips/tipsAsked';

/** What has come to a day. */
function newOn(at: number, before: Plan, after: Plan): string[] {
  const old = keysOn(before.days[at]!);
  return visitsOf(after.days[at]!).flatMap(({ stop_key, name }) =>
    old.includes(stop_key) ? [] : (name ?? []),
  );
}

/** "What could we do on Wednesday if it rains?" */
function rainOn(at: number, question: Question): Reply | null {
  const { plan, words, tokens, is } = question;
  const outdoors = visitsOf(plan.days[at]!).flatMap((stop) => {
    const known = knownPlace(stop);
    const isOutside = known?.type === 'area' || (known?.type === 'sight' && !known.place.indoor);
    return isOutside ? [stop.name ?? ''] : [];
  });
  if (!outdoors.length) return null;
  const order = { do: 'ease' as const, like: 'indoors' as const, days: [at] };
  const after = question.tried(order);
  const others = after ? newOn(at, plan, after) : [];
  const reply = [
    ...(is('rain') || says(tokens, 'if') ? [] : [words.say('weather_open', {})]),
    words.say('is_outdoors', { places: words.list(outdoors) }),
    ...(others.length ? [words.say('rain_then', { places: words.list(others) })] : []),
    ...(others.length ? [words.say('indoors_offer', { day: at + 1 })] : []),
  ].join('\n');
  return others.length ? { reply, order } : reply;
}

/** "What's the weather usually like in May?", or else in the month in which they are there. */
function usualIn(city: CityRecord, { plan, words, tokens, telling }: Question): string | null {
  const there = plan.days.find((day) => cityOfDay(day) === city)?.record.date;
  const month =
    valueOf<number>(tokens, 'month') ?? (there ? Number(there.slice(5, 7)) : telling.month);
  const usual = usualWeather(city, month);
  if (!usual) return null;
  const fahrenheit = words.language === 'en' ? ` (${Math.round(usual.warm * 1.8 + 32)} °F)` : '';
  return words.say('usual_weather', {
    place: words.place(city.city),
    month: words.month(month),
    warm: `${usual.warm} °C${fahrenheit}`,
    wet: usual.wet,
  });
}

/** "Do we need coats?" */
function packedFor({ plan, words, telling }: Question, city: CityRecord): string | null {
  const there = plan.days.find((day) => cityOfDay(day) === city)?.record.date;
  const fitting = clothesFor(city, there ? Number(there.slice(5, 7)) : telling.month);
  return fitting ? words.say(fitting, {}) : null;
}

/** "Is September a good time to go?" */
export function monthAsked(question: Question): string | null {
  const { words } = question;
  const lines = citiesAsked(question).flatMap((city) => {
    const months = words.list(city.best_months.map(words.month));
    const best = words.say('answer_months', { place: words.place(city.city), months });
    return [best, usualIn(city, question) ?? []].flat();
  });
  return lines.join('\n') || null;
}

/** "What do we wear?": what suits the weather, an evening out, and the churches of the plan. */
export function wearAsked(question: Question): string | null {
  const { words, is } = question;
  const strict = clothesAsked(question);
  // "Is the hill doable in trainers?"
  const climb = is('shoes') && sightsAsked(question).length ? climbAsked(question) : null;
  if (is('shoes') && !says(question.tokens, 'meal', 'tables'))
    return [climb ?? [], words.say('pack_shoes', {})].flat().join('\n');
  // "Do my shoulders need to be covered?"
  if (strict && !is('pack') && !is('dressy')) return strict;
  const places = placesAsked(question);
  // "What do we wear to dinner at St. John?"
  const isTable = places.some(({ known }) => known?.type === 'restaurant');
  if (places.length && !isTable && !is('dressy') && !is('show')) return strict;
  if (isTable || is('dressy') || is('shoes') || is('show')) return words.say('dressy_evening', {});
  const usual = citiesAsked(question).flatMap((city) => usualIn(city, question) ?? []);
  const packed = citiesAsked(question).flatMap((city) => packedFor(question, city) ?? []);
  return [...usual, ...new Set(packed), ...(strict ? [strict] : [])].join('\n') || null;
}

/** Nobody knows the weather so early, but the guide knows how it usually is, and what is outdoors on a day. */
export function weatherAsked(question: Question): Reply {
  const { words, tokens } = question;
  // "Are the salt mines cold inside?"
  const ofPlace = (text: string) => /\b(?:cold|cool|warm|degrees|jacket)\b|°/i.test(text);
  const [known] = question.is('degrees') ? quoted(sightsAsked(question), ofPlace, question) : [];
  if (known) return known;
  const [day = placesAsked(question)[0]?.at] = valueOf<number[]>(tokens, 'days') ?? [];
  const rain = day === undefined || question.is('degrees') ? null : rainOn(day, question);
  const usual = citiesAsked(question).flatMap((city) => usualIn(city, question) ?? []);
  const isUsual = usual.length > 0 && valueOf(tokens, 'month') !== undefined;
  // "Is it cold in the evenings?"
  const packed =
    question.is('pack') || valueOf(tokens, 'part') === 'evening'
      ? citiesAsked(question).flatMap((city) => packedFor(question, city) ?? [])
      : [];
  const isOpen = !isUsual && !packed.length;
  return (
    rain ??
    [...(isOpen ? [words.say('weather_open', {})] : []), ...usual, ...new Set(packed)].join('\n')
  );
}
