import type { Sight } from '../../../planner/guide/places.types';
import { mentionsStairs, needsClimbing } from '../../../planner/guide/stairs';
import type { TextKey } from '../../../planner/words/tripWords';
import { knownPlace } from '../../../trips/hours/stopEntries';
import { isAbout } from '../../orders/questionTopics';
import type { Token } from '../../orders/token';
import type { Language } from '../../orders/wordsOf';
import { visitsOf } from '../../plan';
import { daysAsked, placesAsked, valueOf, type Question } from './asked';
import { entriesOn } from './hoursAsked';
import { lengthNeeded, sayBooked, sightsAsked, worthAsked } from './guideAsked';
import { quoted, textOf } from './quoted';

const ofClimb = (text: string) => mentionsStairs(text) || /\b(?:hours?|minutes) up\b/i.test(text);

const said = (key: TextKey, sights: Sight[], { words }: Question): string[] =>
  sights.length ? [words.say(key, { places: words.list(sights.map(({ name }) => name)) })] : [];

const riding =
  /\b(?:funicular|cable car|ropeway|rack railway|trams?|bus(?:es)?|lifts?(?! shafts?)|elevators?|escalators?)\b/i;
/** Up a tower, one only gets on foot. */
const isOnHill = (sight: Sight) =>
  /^(?:castle|viewpoint|mountain|temple)$/.test(sight.kind) &&
  !sight.indoor &&
  !/\d+ (?:\w+ )?steps/.test(textOf(sight));

/** A lift that the guide tells of: "There is no lift" tells of none. */
const hasLift = (sight: Sight) => /(?<!\bno )\blifts?\b(?! shafts?)/i.test(textOf(sight));

/** "Is there a tram or something?" */
function rideUp(steep: Sight[], question: Question): string[] {
  if (!question.is('rideUp')) return [];
  const known = [
    ...said('lift_there', steep.filter(hasLift), question),
    ...quoted(steep, (text) => riding.test(text), question),
  ];
  const isHill = steep.length > 0 && steep.every(isOnHill);
  return known.length || !isHill ? known : [question.words.say('climb_taxi', {})];
}

/** "How steep is Alfama?" */
function steepArea(question: Question): string | null {
  const { words } = question;
  const known = placesAsked(question).find((one) => one.known?.type === 'area')?.known;
  if (known?.type !== 'area' || !needsClimbing(known.place)) return null;
  const places = words.list([known.place.name]);
  return [words.say('climb_there', { places }), words.say('climb_taxi', {})].join('\n');
}

/** "Is there a lot of climbing at the cathedral?" */
export function climbAsked(question: Question): string | null {
  // "Is the square up a hill?" asks about no other hill.
  const isStairs = ({ is, said: word }: Token) =>
    // In French, "marches" could be markets.
    /^kinds?$/.test(is) && isAbout(word, 'climb', question.words.language as Language);
  const tokens = question.tokens.filter(
    (token) => token.value !== 'hill' && token.value !== 'steps' && !isStairs(token),
  );
  const named = sightsAsked({ ...question, tokens });
  const area = named.length ? null : steepArea(question);
  if (area) return area;
  const days = valueOf<number[]>(tokens, 'days') ?? [...question.plan.days.keys()];
  // "Is it steep anywhere on Saturday?"
  const there = days.flatMap((at) => visitsOf(question.plan.days[at]!).map(knownPlace));
  const sights = named.length
    ? named
    : there.flatMap((known) => (known?.type === 'sight' ? [known.place] : []));
  const steep = sights.filter((one) => needsClimbing(one) || mentionsStairs(textOf(one)));
  const spared = sights.filter((one) => one.step_free);
  const ride = rideUp(steep, question);
  const lines = [
    // A tower has its stairs, and the church below it none.
    ...said(
      'climb_there',
      steep.filter((one) => !spared.includes(one) && !(ride.length && hasLift(one))),
      question,
    ),
    ...(ride.length ? ride : quoted(steep, ofClimb, question)),
    // "Can we get up without many stairs?"
    ...(ride.length || !question.is('rideUp') ? [] : said('climb_open', steep, question)),
    ...said('climb_spared', spared, question),
  ];
  // Of towers and palaces, the guide may not tell all.
  const flat = sights.filter(({ kind }) => !/^(?:monument|palace|bridge|stadium)$/.test(kind));
  const [none] = [...said('climb_none', flat, question), ...said('climb_open', named, question)];
  return [...new Set(lines)].join('\n') || (none ?? null);
}

/** "How long does the walk up the hill take?", "can a six-year-old do it?" */
export function walkUpAsked(question: Question): string | null {
  const [sight, ...more] = sightsAsked(question);
  return sight && !more.length
    ? [climbAsked(question) ?? [], lengthNeeded(sight, question.words)].flat().join('\n')
    : null;
}

/** "Are the gardens covered if it rains?" */
export function indoorsAsked(question: Question): string | null {
  const sights = sightsAsked(question);
  // Boats have a deck with a roof.
  const isCovered = ({ indoor, kind }: Sight) => indoor || kind === 'cruise';
  const inside = sights.filter(isCovered);
  const outside = sights.filter((one) => !isCovered(one));
  const lines = [
    ...said('is_indoors', inside, question),
    ...said('is_outdoors', outside, question),
  ];
  return lines.join('\n') || null;
}

const covered =
  /\b(?:shoulders|knees)\b[^.]*\b(?:covered|enforced)\b|\bcover(?:s|ed)?\b[^.]*\b(?:shoulders|knees|thighs)\b|\bdress (?:modestly|as for)\b/i;

const holy = /\b(?:church|cathedral|chapel|monastery|abbey|basilica|temple|shrine)\b/i;

/** "Is there a dress code on the Vatican day?": for the sights that are named, and all others of that day. */
export function clothesAsked(question: Question): string | null {
  const { plan } = question;
  const named = placesAsked(question);
  const days = daysAsked(question) ?? named.flatMap(({ at }) => at ?? []);
  const there = plan.days.flatMap((day, at) =>
    days.includes(at) || (!days.length && !named.length) ? visitsOf(day).map(knownPlace) : [],
  );
  const sights = [...named.map(({ known }) => known), ...there].flatMap((known) =>
    known?.type === 'sight' ? [known.place] : [],
  );
  const strict = [...new Set(sights)].filter((one) => covered.test(textOf(one)));
  const isMosque = sights.some(({ kind }) => kind === 'mosque');
  const known = [
    ...said('dress_there', strict, question),
    ...(isMosque ? [question.words.say('dress_mosque', {})] : []),
  ].join('\n');
  // "What's the dress code at the opera?"
  const isSmart = sights.some(({ kind }) => /^(?:theatre|nightlife)$/.test(kind));
  // "Is it ok to wear shorts in churches?"
  const isHoly = named.length > 0 && sights.some((one) => holy.test(textOf(one)));
  if (!known && isHoly) return question.words.say('dress_church', {});
  return known || (isSmart && named.length ? question.words.say('dressy_evening', {}) : null);
}

const crowds =
  /\b(?:busy|busiest|quiet(?:er|est)?|calm(?:er|est)?|crowds?|crowded|crush|queues?|lines? (?:is|are|can|move)|in line|rarely full|packed)\b/i;

/**
 * "Is the Colosseum busy on a Saturday?" Nobody knows, but the guide may know when it is quiet. "Is it worth the queue?"
 * asks what there is to see.
 */
export function crowdsAsked(question: Question): string {
  const sights = sightsAsked(question);
  const worth = question.is('worth') ? worthAsked(question) : null;
  const known = worth ? [worth] : quoted(sights, (text) => crowds.test(text), question);
  return [
    ...(known.length ? known : [question.words.say('crowds_open', {})]),
    ...sayBooked(sights, question.words),
  ].join('\n');
}

const NOON = 12 * 60;
const EVENING = 17 * 60;
const partAt = (from: number) =>
  from < NOON ? 'morning' : from < EVENING ? 'afternoon' : 'evening';

/** "Why is the Eiffel Tower so late?" It may be at its best then. */
export function whyAsked(question: Question): string {
  const [sight, ...more] = sightsAsked(question);
  const visit = entriesOn(question, null).find(
    ({ entry }) => !!sight && entry.stop?.stop_key === `d:${sight.id}`,
  );
  const isBest = !more.length && !!visit && partAt(visit.entry.from!) === sight?.best;
  return [...(isBest ? [timeAsked(question)] : []), question.words.say('why_planned', {})].join(
    '\n',
  );
}

/** "Is the Eiffel Tower nicer at night?" */
export function timeAsked(question: Question): string {
  const lines = sightsAsked(question).map(({ name, best }) =>
    question.words.say(`best_${best}`, { place: name }),
  );
  return lines.join('\n');
}
